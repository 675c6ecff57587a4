/*
 * Keeps the Milky Way centred on the sun and aligned with the galactic axes, by calling
 * Backdrop.Place in each update. Its colour comes from the current style and is set again whenever
 * the mode changes, from OnCreate until OnDestroy.
 */
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The Milky Way behind the small solar system.</summary>
[Order(-200)]
public sealed class SpaceMilkyWay : Component
{
    private const float Alpha = 0.6f;

    private static readonly PropertyId _alphaId = "_Alpha", _colorId = "_Color";

    private SolarObject? _sun;

    // Set in the template.
    public MeshRenderer MeshRenderer { get; set; } = null!;
    public SpaceViewer Viewer { get; set; } = null!;

    protected override void OnCreate()
    {
        _sun = ServiceInitializer.Instance<IObjects>()?.Sun;
        MeshRenderer.Material?.Set(_alphaId, Alpha);
        Styles.Instance.OnModeChanged += Recolor;
        // The event tells only of later changes, so the first colour is set here.
        Recolor();
    }

    protected override void OnUpdate() => Backdrop.Place(SceneObject, Viewer, _sun, GalacticAxes.Rotation);
    protected override void OnDestroy() => Styles.Instance.OnModeChanged -= Recolor;

    private void Recolor() => MeshRenderer.Material?.Set(_colorId, Styles.Instance.ColorByKey("milkywayColor"));
}
