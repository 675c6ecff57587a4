namespace Ostrel.NoctovaPro;

/// <summary>The first menu: the way to everything else.</summary>
public class MainMenu : MenuBase;
