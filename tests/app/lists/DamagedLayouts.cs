namespace Ostrel.Tests;

/// <summary>Layouts of icons as a bad download leaves them, or a bad server sends them.</summary>
internal static class DamagedLayouts
{
    [Resource("Icons/CutShort")]
    private static string CutShort() => "<svg:svg width=\"9\" height=\"9\" xmlns:svg=\"s\" xmlns:xlink=\"x\"><svg:image width=\"9";

    [Resource("Icons/OutsideEntity")]
    private static string OutsideEntity() =>
        "<!DOCTYPE svg [<!ENTITY x SYSTEM \"file:///etc/hostname\">]>"
            + "<svg:svg width=\"9\" height=\"9\" xmlns:svg=\"s\" xmlns:xlink=\"x\"><svg:image xlink:href=\"&x;\"/></svg:svg>";

    [Resource("Icons/WithoutSize")]
    private static string WithoutSize() => "<svg:svg width=\"0\" xmlns:svg=\"s\" xmlns:xlink=\"x\"><svg:image width=\"9\" xlink:href=\"a\"/></svg:svg>";
}
