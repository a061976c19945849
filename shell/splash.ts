// Hands over to index.html with the query kept; Back skips this page.
location.replace(`index.html${location.search}`);
