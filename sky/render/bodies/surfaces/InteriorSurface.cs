using System.Numerics;

namespace Ostrel.Sky;

/// <summary>
/// The inside of a body: a wedge of it slides round the axis under the rest, like a fan,
/// while the light moves from the Sun to the viewer and so onto the cut.
/// </summary>
/// <remarks>A body whose inside isn't known keeps its ground.</remarks>
public partial class InteriorSurface : BaseSurface
{
    private const float Depth = 0.003f;
    private const int PartCount = 3, SkinIndex = 0, CutIndex = 1, CoreIndex = 2;

    private static readonly PropertyId MainTexId = "_MainTex", ColorId = "_Color", LightDirId = "_LightDir", ScaleId = "_Scale";

    private readonly AnimatedQuaternion rotAnim = new();
    private readonly AnimatedVector3 posAnim = new();
    private BaseSurface? owner;
    private bool shown;

    /// <summary>Set in the template: degrees by which the wedge opens.</summary>
    public float angle { get; set; } = 100;

    /// <summary>Set in the template: seconds.</summary>
    public float animationTime { get; set; } = 2;

    /// <summary>Set in the template: the body with the cut, and the wedge.</summary>
    public MeshRenderer o1Renderer { get; set; } = null!;
    public MeshRenderer o2Renderer { get; set; } = null!;

    public SceneObject o1 => o1Renderer.SceneObject;
    public SceneObject o2 => o2Renderer.SceneObject;

    /// <summary>Whether the body has an inside to show.</summary>
    public bool HasContent => mesh1 != null && mesh2 != null;

    public override void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(baseBody, timeData, viewer, infoState, mainTag);
        owner = baseBody.mainSurfaceNames is [var name, ..] ? baseBody.GetSurface(name) : null;
        if (owner == null)
            return;
        SceneObject.LocalScale = owner.SceneObject.LocalScale;
        InitSurfaces();
    }

    public override void Show()
    {
        if (SceneObject.Active && !rotAnim.Processing)
        {
            OnShowDone();
            return;
        }
        SceneObject.Active = true;
        if (!HasContent)
        {
            ShowGround();
            OnShowDone();
            return;
        }
        shown = true;
        InitSurfaces();
        Turn(Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(angle)), OnShowDone);
        MoveLight(ToViewer, posAnim.Processing ? posAnim.Update(Clock.Delta) : ToSun);
        UpdateTransformation();
        UpdateMaterial();
    }

    public override void Hide()
    {
        if (!HasContent || (!SceneObject.Active && !rotAnim.Processing))
        {
            OnHideDone();
            return;
        }
        shown = false;
        Turn(Quaternion.Identity, OnHideDone);
        MoveLight(ToSun, posAnim.Update(Clock.Delta));
    }

    public override void UpdateMaterial()
    {
        if (!HasContent || owner == null || _materials.Count == 0)
            return;
        var jd = timeData.Jd;
        var pixels = solarObject.IsEqualTo(SkyCoreBase.SelectedObject) ? solarObject.MinAllowablePixelSize() : Viewer.PixelSize(solarObject, jd);
        var color = (owner is SolidSurface { HasOwnColors: true } ? new Color(1, 1, 1) : owner.mainColor) with { A = owner.mainColor.A * opacity };
        if (!solarObject.IsEqualTo(InfoState.SkyObject))
            color = color with { A = color.A * infoFade };
        if (shown)
            posAnim.target = ToViewer;
        var light = Viewer.AstroToScene((Vector3D)posAnim.Update(Clock.Delta), jd, true, true);
        FollowOwner();
        foreach (var renderer in (ReadOnlySpan<MeshRenderer>)[o1Renderer, o2Renderer])
        {
            var direction = new Vector4(renderer.SceneObject.DirectionToLocal(light), 0);
            for (var i = 0; i < renderer.SharedMaterials.Count; i++)
            {
                if (renderer.SharedMaterials[i] is not { } material)
                    continue;
                material.Set(ScaleId, pixels / SkyScreen.Height);
                material.Set(ColorId, color);
                material.Set(LightDirId, direction);
            }
        }
        SlidePictures();
    }

    public override void UpdateTransformation()
    {
        if (!rotAnim.Processing && !shown)
            return;
        o2.LocalRotation = rotAnim.Current;

        // Under the rest it lies a little deeper: the ground above it is the one that is seen.
        o2.LocalScale = new(1 - (Depth * Math.Abs(o2.LocalRotation.Y)));
    }

    protected override void OnUpdate()
    {
        // The end of the turn may end the layer too.
        if (rotAnim.Processing)
            rotAnim.Update(Clock.Delta);
        if (!SceneObject.Active)
            return;
        UpdateTransformation();
        UpdateMaterial();
    }

    protected override void OnDestroy()
    {
        UnloadResources();
        foreach (var material in _materials)
            material.Dispose();
    }

    private Vector3 ToSun => (Vector3)(-solarObject.GetPosition(timeData.Jd, Vector3D.zero).normalized);
    private Vector3 ToViewer => (Vector3)(Viewer.Position - solarObject.GetPosition(timeData.Jd, SkyCoreBase.Navigator)).normalized;

    private void Turn(Quaternion to, Action done)
    {
        rotAnim.OnFinish = new(done);
        rotAnim.StartAnimation(to, o2.LocalRotation, Curve.NonLinear, animationTime);
    }

    private void MoveLight(Vector3 to, Vector3 from) => posAnim.StartAnimation(to, from, Curve.NonLinear, animationTime / 2);

    /// <summary>The mode has hidden it to make room for what isn't there.</summary>
    private void ShowGround()
    {
        foreach (var name in baseBody.mainSurfaceNames)
            if (baseBody.GetSurface(name) is { } ground)
                ground.SceneObject.Active = true;
    }
}
