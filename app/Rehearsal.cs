using System.Collections;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>
/// The first flight to a planet and the first panel would wait for their shaders, code and letters. So they are tried out where nobody sees it:
/// as soon as the sky stands and no hand moves, and a little in each frame.
/// </summary>
internal static class Rehearsal
{
    // Seconds.
    private const float AfterTheStart = 0.5f;
    private const double WithoutInput = 0.3;

    // Of the calendars, the curves and the lists: the first screens that most people open.
    private static readonly string[] _shadersOfScreens = ["moon-phase", "day-rings", "day-band", "path+HALVES", "sprite+LIGHT", "text+WORLD_MASK"];

    public static IEnumerator Run()
    {
        yield return Wait.RealSeconds(AfterTheStart);
        foreach (var _ in Steps())
        {
            do
                yield return null;
            while (Clock.Real - Input.LastUse < WithoutInput || ServiceInitializer.Instance<NavigationManager>() is { IsTransitInProgress: true });
        }
    }

    /// <summary>A frame may pass between them.</summary>
    private static IEnumerable<object?> Steps()
    {
        foreach (var shader in (IEnumerable<string>)[.. SkyResources.BodyShaders, .. _shadersOfScreens])
        {
            Shader.Find(shader);
            yield return null;
        }

        foreach (var _ in SceneObject.FindAny<SkyCapture>()?.CameraEffects.Rehearse() ?? [])
            yield return null;

        // What lies behind a panel. So many pictures are in use at once.
        if (ServiceInitializer.Instance<ICaptureScreenshotManager>()?.CaptureSky() is { } sky)
        {
            var blurred = new RenderTarget?[3];
            for (var i = 0; i < blurred.Length; i++)
            {
                yield return null;
                blurred[i] = ServiceInitializer.Instance<Effects>()?.Blur(sky, isTempResult: true, 2, 1, 0.01f, respectAlpha: true);
            }

            Array.ForEach(blurred, static one => one?.Return());
            sky.Return();
            yield return null;
        }

        if (ServiceInitializer.Instance<NavigationManager>() is not { } navigation)
            yield break;
        foreach (var _ in Panels(navigation).SelectMany(static steps => steps))
            yield return null;
    }

    private static IEnumerable<IEnumerable<object?>> Panels(NavigationManager navigation)
    {
        yield return navigation.RehearsePanel(
            new VisibleTonightViewState(NavigationSource.None, DirectionSelectionStatus.None, default, default, restoreTime: false),
            static panel => panel.ShowExamples());
        yield return navigation.RehearsePanel(new SearchPanelState(NavigationSource.None));
        if (ServiceInitializer.Instance<IObjects>()?.SkyObject(SkyObjectType.Planet, BodyId.Jupiter) is not SolarObject planet)
            yield break;
        yield return navigation.RehearsePanel(new ObjectInfoCardState(planet, NavigationSource.None));
        yield return navigation.RehearsePanel(new SpaceInfoCardState(planet, NavigationSource.None));
        if (ServiceInitializer.Instance<ITimeManager>() is { } time && ServiceInitializer.Instance<SpaceCaptureManager>() is { } space)
            yield return space.Rehearse(time, planet);
    }
}
