// Apart from the app, one of whose files may be missing: the link alone would lose the address behind the #.
document.querySelector('.waiting a')?.addEventListener('click', (press) => {
  press.preventDefault();
  location.reload();
});
