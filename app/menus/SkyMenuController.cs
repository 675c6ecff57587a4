/*
 * Ties the rows of the sky menu to AppSettings by parameter name. Switches, sliders and choices
 * each have their table, and the Of adapters work on the settings directly. Without AppSettings
 * only the slider actions are set.
 */
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

/// <summary>What the sky shows.</summary>
public sealed class SkyMenuController : MenuController
{
    protected override void InitParameters()
    {
        // A slider's value is counted at its end and not at each stop, so SliderStopped does
        // nothing here.
        MenuActions = new() { ["SliderStopped"] = _ => { }, ["SliderEnded"] = LogSliderValue };
        if (ServiceInitializer.Instance<AppSettings>() is not { } settings)
            return;
        BoolParameters = new()
        {
            ["ConsiderLightPollution"] = Of(settings.ConsiderLightPollution),
            ["OrreryMode"] = Of(settings.OrreryMode),
            ["MeteorShowerAnimation"] = Of(settings.MeteorShowerAnimation),
            ["StarTwinkling"] = Of(settings.StarTwinkling),
            ["AtmosphereVisible"] = Of(settings.AtmosphereVisible),
            ["SimulateLightSpeed"] = Of(settings.SimulateLightSpeed),
        };
        // The four limits are read by MagnitudeMenuItem as marks of its slider and are fixed, so
        // no row can write them; the other three can be changed.
        FloatParameters = new()
        {
            ["EyeMinMagnitude"] = Of(settings.EyeMinMagnitude, isFixed: true),
            ["EyeMaxMagnitude"] = Of(settings.EyeMaxMagnitude, isFixed: true),
            ["BinocularMaxMagnitude"] = Of(settings.BinocularMaxMagnitude, isFixed: true),
            ["TelescopeMaxMagnitude"] = Of(settings.TelescopeMaxMagnitude, isFixed: true),
            ["Magnitude"] = Of(settings.LimitMagnitude),
            ["Brightness"] = Of(settings.Brightness),
            ["MilkyWayBrightness"] = Of(settings.MilkyWayBrightness),
        };
        IntParameters = new() { ["DSOMode"] = Of(settings.DSOMode), ["ArtificialSatellites"] = Of(settings.ArtificialSatellites) };
    }
}
