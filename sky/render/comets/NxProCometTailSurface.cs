using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>A comet whose light follows the user's brightness and the light of towns: a soft round head, in which the tails begin.</summary>
public sealed class NxProCometTailSurface : CometTailSurface
{
    private const int Thirds = 3;

    private static readonly PropertyId _mainTexId = "_MainTex";

    private ISkySettings? _settings;

    public float SettingsCoef => _settings == null ? 1 : _settings.Brightness.Value * SkyUtils.BortleInScale(_settings.EstimatedLightPollution);

    public override void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(baseBody, timeData, viewer, infoState, mainTag);
        _settings = ServiceInitializer.Instance<ISkySettings>();
    }

    public override void UpdateMaterial()
    {
        if (TimeData != null && MeshRenderer?.Material is { } material)
            StarlikePoint.Draw(material, SolarObject, Viewer, TimeData.Jd, MainColor, Opacity * InfoState.AnimationAlpha(SolarObject, TimeData.Jd));
    }

    public override void SetAlpha(CometMesh? tail, Color color, float value)
    {
        // The usual brightness setting is a half.
        var left = Left();
        base.SetAlpha(tail, color, value * 2 * SettingsCoef * Math.Min(Thirds * left, 1));

        // The whole picture lies on what is left of its length.
        var along = 1 / Math.Max(left, 0.1f);
        tail?.MeshRenderer?.SharedMaterial?.SetScale(_mainTexId, new(1, along));
        tail?.MeshRenderer?.SharedMaterial?.SetOffset(_mainTexId, new(0, CometTemplates.Head * (1 - along)));
    }

    /// <summary>The share of their length that a bright sky leaves of the tails, most of which come out with the Milky Way: each third of a great one does so a
    /// magnitude after the one before it. No instrument makes them stand out any better.</summary>
    private float Left()
    {
        // Magnitudes. A brighter comet has longer tails: over them its light is spread, and less than half of what it is brighter by is left.
        const float Spread = 3.7f, Kept = 0.4f;
        if (SkyBehind.Atmosphere is not { Dimming: > 0 and var dimming } || Viewer is not ISkyCamera camera)
            return 1;
        var magnitude = Spread + (Kept * camera.Magnitude(SolarObject));
        return (Out(magnitude) + Out(magnitude + 1) + Out(magnitude + 2)) / Thirds;

        float Out(float third) => StarDimming.ComesOut(third, dimming, SkyObjectContrastExtensions.EyeField);
    }
}
