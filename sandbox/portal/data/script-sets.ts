const containerLayouts = ['STACK', 'TAB', 'INDEXED', 'CARD', 'EXPLORER', 'SWITCH', 'TWO-COLUMN'];

/** Script sets and the names of their files. The app has the files; the names only choose among them. */
export const scriptSets: Record<string, string[]> = {
  LIST_VIEW: ['list.js'],
  PAGING_VIEW: ['list.js'],
  CLASSIC_GRID_VIEW: ['list.js'],
  ADVGROUP_VIEW: ['list.js'],
  GROUP_VIEW: ['app.js'],
  APP_VIEW: ['app.js'],
  CHART_VIEW: ['chart.js'],
  jqm_CHART_PLUGIN: ['chart-plugin.js'],
  TEMPLATE_VIEW: ['template.js'],
  TREE_VIEW: ['tree.js'],
  CALENDAR_VIEW: ['calendar.js'],
  MAP_VIEW: ['map.js'],
  ADS_VIEW: ['ads.js'],
  EMPTY_VIEW: ['empty.js'],
  ORG_VIEW: ['org-chart.js'],
  FORM_VIEW: ['form.js'],
  ...Object.fromEntries(containerLayouts.map((layout) => [`MULTIAPP_${layout}_VIEW`, ['multi-app.js']])),
  FORM_FRAMEWORK: ['forms.js'],
  jqm_FORM_COMPONENTS: ['fields.js'],
  jqm_RTL_FORM: ['fields-rtl.js'],
  WSPACE_FORM_CONTAINER_FRAMEWORK_VYR: ['form-container.js', 'transactions.js'],
};
