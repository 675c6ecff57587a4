using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Draws a body as a picture that always faces the viewer, as large as the body looks.</summary>
public class SpriteSurface : BaseSurface
{
    protected static readonly PropertyId ScaleID = "_Scale";
    protected static readonly PropertyId ColorID = "_Color";

    /// <summary>Set in the template: how far it stands before the body's centre, in radii.</summary>
    public float ZOffset { get; set; }

    public override bool IsReady => true;

    public override void UpdateMaterial()
    {
        if (TimeData == null || MeshRenderer?.Material is not { } material)
            return;
        var jd = TimeData.Jd;
        var size = SolarObject.IsEqualTo(SkyCoreBase.SelectedObject) ? SolarObject.MinAllowablePixelSize() : Viewer.PixelSize(SolarObject, jd);
        material.Set(ScaleID, size / SkyScreen.Height);
        material.Set(ColorID, MainColor with { A = MainColor.A * Opacity * InfoState.AnimationAlpha(SolarObject, jd) });
    }

    protected override void OnStart() => SceneObject.LocalPosition = new Vector3(0, 0, ZOffset);
    protected override void OnEnable() => UpdateMaterial();

    protected override void OnUpdate()
    {
        UpdateTransformation();
        UpdateMaterial();
    }
}
