using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Draws a body as a picture that always faces the viewer, as large as the body looks.</summary>
public class SpriteSurface : BaseSurface
{
    protected static readonly PropertyId ScaleID = "_Scale";
    protected static readonly PropertyId ColorID = "_Color";

    /// <summary>Set in the template: how far it stands before the body's centre, in radii.</summary>
    public float _zOffset { get; set; }

    public override bool IsReady => true;

    public override void UpdateMaterial()
    {
        if (timeData == null || meshRenderer?.Material is not { } material)
            return;
        var jd = timeData.Jd;
        var size = solarObject.IsEqualTo(SkyCoreBase.SelectedObject) ? solarObject.MinAllowablePixelSize() : Viewer.PixelSize(solarObject, jd);
        material.Set(ScaleID, size / SkyScreen.Height);
        material.Set(ColorID, mainColor with { A = mainColor.A * opacity * InfoState.AnimationAlpha(solarObject, jd) });
    }

    protected override void OnStart() => SceneObject.LocalPosition = new Vector3(0, 0, _zOffset);
    protected override void OnEnable() => UpdateMaterial();

    protected override void OnUpdate()
    {
        UpdateTransformation();
        UpdateMaterial();
    }
}
