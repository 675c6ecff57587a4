namespace Ostrel.NoctovaPro;

/// <summary>The first menu, open.</summary>
public class MainMenuState(NavigationSource source, float scrollPosition) : MenuBaseState<MainMenu>(source, scrollPosition);
