namespace Ostrel.NoctovaPro;

/// <summary>The root of all controls, and the sky under them: what no control takes turns, zooms and selects in the sky.</summary>
public sealed partial class InterfaceScript : BaseInterface
{
    /// <summary>The share of a wide window that the controls take.</summary>
    public const float LandscapeInterfacePartRatio = 0.5f;

    private const float InsetWithButton = 112;
    private const float Inset = 48;

    /// <summary>What a list leaves free at its lower end, in points.</summary>
    /// <param name="hasFloatingButton">The round button stands over it.</param>
    public static float ListMaxInset(bool hasFloatingButton) => hasFloatingButton && Screen.Width <= Screen.Height ? InsetWithButton : Inset;
}
