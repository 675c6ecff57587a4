using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The Milky Way behind the small solar system.</summary>
[Order(-200)]
public sealed class SpaceMilkyWay : Component
{
    private const float Alpha = 0.6f;

    private static readonly PropertyId AlphaId = "_Alpha", ColorId = "_Color";

    private SolarObject? _sun;

    // Set in the template.
    public MeshRenderer meshRenderer { get; set; } = null!;
    public SpaceViewer viewer { get; set; } = null!;

    protected override void OnCreate()
    {
        _sun = ServiceInitializer.Instance<IObjects>()?.Sun;
        meshRenderer.Material?.Set(AlphaId, Alpha);
        Styles.Instance.OnModeChanged += Recolor;
        Recolor();
    }

    protected override void OnUpdate() => Backdrop.Place(SceneObject, viewer, _sun, GalacticAxes.Rotation);
    protected override void OnDestroy() => Styles.Instance.OnModeChanged -= Recolor;

    private void Recolor() => meshRenderer.Material?.Set(ColorId, Styles.Instance.ColorByKey("milkywayColor"));
}
