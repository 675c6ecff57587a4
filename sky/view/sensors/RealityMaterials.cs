namespace Ostrel.Orvid;

internal static class RealityMaterials
{
    /// <summary>A picture as it is, times a colour.</summary>
    [Resource("Materials/SimpleColored")]
    private static Material SimpleColored()
    {
        var material = new Material(Shader.Find("sprite"));
        material.Keyword("OPAQUE", true);
        return material;
    }
}
