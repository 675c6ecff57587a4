namespace Ostrel.NoctovaPro;

/// <param name="scrollPosition">In points.</param>
public delegate void MenuListScrollHandler(float scrollPosition);
