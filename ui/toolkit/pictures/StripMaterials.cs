namespace Ostrel;

/// <summary>Materials of a panel that is minimized to a strip.</summary>
internal static class StripMaterials
{
    /// <summary>For the bar that grows out of the panel's upper edge.</summary>
    [Resource("Materials/Interface/strip")]
    private static Material Strip() => new(Shader.Find("strip"));

    /// <summary>For the panel's picture: what lies under the bar is left out.</summary>
    [Resource("Materials/Interface/panel-cut")]
    private static Material PanelCut() => new(Shader.Find("panel-cut"));
}
