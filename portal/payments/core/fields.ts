export * from '../../shell/fields';
