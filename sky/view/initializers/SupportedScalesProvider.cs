namespace Ostrel.NoctovaPro.Initializers;

/// <summary>The scales for which the interface is drawn; before any of it is made.</summary>
public sealed class SupportedScalesProvider
{
    public SupportedScalesProvider() => Utils.SupportedScales = [1, 1.5f, 2, 2.5f, 3, 3.5f, 4];
}
