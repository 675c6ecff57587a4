using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The two pictures of grain that slide over a star's ball.</summary>
internal static class StarDetail
{
    public static readonly PropertyId ColorId = "_Color";

    private const int FinestLevel = 2;

    // At speed 1 a picture runs once round in so many seconds.
    private const double RoundSeconds = 20;

    private static readonly PropertyId _lightTexId = "_LightTex", _leftId = "_DetailLTex", _rightId = "_DetailRTex";
    private static readonly Dictionary<string, LodMaterialTextureLoadParams>[] _byLevel = [.. Enumerable.Range(0, FinestLevel + 1).Select(Names)];

    /// <summary>For the loader of a star's material.</summary>
    public static IReadOnlyDictionary<string, LodMaterialTextureLoadParams> Pictures(int level) => _byLevel[Math.Clamp(level, 0, FinestLevel)];

    public static void Slide(Material material, Texture? gradient, float speed)
    {
        material.Set(_lightTexId, gradient);
        var way = (float)Math.IEEERemainder(Clock.SinceScene / RoundSeconds * speed, 1);
        material.SetOffset(_leftId, new Vector2(way, 0));
        material.SetOffset(_rightId, new Vector2(-way, 0));
    }

    private static Dictionary<string, LodMaterialTextureLoadParams> Names(int level) => new()
    {
        ["DetailL"] = new() { CustomFullName = $"Stars/Detail/StarDetailL{level:00}", SourceType = ResourceSourceType.EngineResource },
        ["DetailR"] = new() { CustomFullName = $"Stars/Detail/StarDetailR{level:00}", SourceType = ResourceSourceType.EngineResource },
    };
}
