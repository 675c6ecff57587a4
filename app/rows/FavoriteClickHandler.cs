namespace Ostrel.NoctovaPro;

public delegate void FavoriteClickHandler();
