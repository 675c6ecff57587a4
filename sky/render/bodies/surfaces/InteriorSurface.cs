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

    private static readonly PropertyId _mainTexId = "_MainTex", _colorId = "_Color", _lightDirId = "_LightDir", _scaleId = "_Scale";

    private readonly AnimatedQuaternion _rotAnim = new();
    private readonly AnimatedVector3 _posAnim = new();
    private BaseSurface? _owner;
    private bool _shown;

    /// <summary>Set in the template: degrees by which the wedge opens.</summary>
    public float Angle { get; set; } = 100;

    /// <summary>Set in the template: seconds.</summary>
    public float AnimationTime { get; set; } = 2;

    /// <summary>Set in the template: the body with the cut, and the wedge.</summary>
    public MeshRenderer O1Renderer { get; set; } = null!;
    public MeshRenderer O2Renderer { get; set; } = null!;

    public SceneObject O1 => O1Renderer.SceneObject;
    public SceneObject O2 => O2Renderer.SceneObject;

    /// <summary>Whether the body has an inside to show.</summary>
    public bool HasContent => _mesh1 != null && _mesh2 != null;

    public override void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(baseBody, timeData, viewer, infoState, mainTag);
        _owner = baseBody.MainSurfaceNames is [var name, ..] ? baseBody.GetSurface(name) : null;
        if (_owner == null)
            return;
        SceneObject.LocalScale = _owner.SceneObject.LocalScale;
        InitSurfaces();
    }

    public override void Show()
    {
        if (SceneObject.Active && !_rotAnim.Processing)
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
        _shown = true;
        InitSurfaces();
        Turn(Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(Angle)), OnShowDone);
        MoveLight(ToViewer, _posAnim.Processing ? _posAnim.Update(Clock.Delta) : ToSun);
        UpdateTransformation();
        UpdateMaterial();
    }

    public override void Hide()
    {
        if (!HasContent || (!SceneObject.Active && !_rotAnim.Processing))
        {
            OnHideDone();
            return;
        }
        _shown = false;
        Turn(Quaternion.Identity, OnHideDone);
        MoveLight(ToSun, _posAnim.Update(Clock.Delta));
    }

    public override void UpdateMaterial()
    {
        if (!HasContent || _owner == null || _materials.Count == 0)
            return;
        var jd = TimeData.Jd;
        var pixels = SolarObject.IsEqualTo(SkyCoreBase.SelectedObject) ? SolarObject.MinAllowablePixelSize() : Viewer.PixelSize(SolarObject, jd);
        var color = (_owner is SolidSurface { HasOwnColors: true } ? new Color(1, 1, 1) : _owner.MainColor) with { A = _owner.MainColor.A * Opacity };
        if (!SolarObject.IsEqualTo(InfoState.SkyObject))
            color = color with { A = color.A * InfoFade };
        if (_shown)
            _posAnim.Target = ToViewer;
        var light = Viewer.AstroToScene((Vector3D)_posAnim.Update(Clock.Delta), jd, true, true);
        FollowOwner();
        foreach (var renderer in (ReadOnlySpan<MeshRenderer>)[O1Renderer, O2Renderer])
        {
            var direction = new Vector4(renderer.SceneObject.DirectionToLocal(light), 0);
            for (var i = 0; i < renderer.SharedMaterials.Count; i++)
            {
                if (renderer.SharedMaterials[i] is not { } material)
                    continue;
                material.Set(_scaleId, pixels / SkyScreen.Height);
                material.Set(_colorId, color);
                material.Set(_lightDirId, direction);
            }
        }
        SlidePictures();
    }

    public override void UpdateTransformation()
    {
        if (!_rotAnim.Processing && !_shown)
            return;
        O2.LocalRotation = _rotAnim.Current;

        // Under the rest it lies a little deeper: the ground above it is the one that is seen.
        O2.LocalScale = new(1 - (Depth * Math.Abs(O2.LocalRotation.Y)));
    }

    protected override void OnUpdate()
    {
        // The end of the turn may end the layer too.
        if (_rotAnim.Processing)
            _rotAnim.Update(Clock.Delta);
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

    private Vector3 ToSun => (Vector3)(-SolarObject.GetPosition(TimeData.Jd, Vector3D.Zero).Normalized);
    private Vector3 ToViewer => (Vector3)(Viewer.Position - SolarObject.GetPosition(TimeData.Jd, SkyCoreBase.Navigator)).Normalized;

    private void Turn(Quaternion to, Action done)
    {
        _rotAnim.OnFinish = new(done);
        _rotAnim.StartAnimation(to, O2.LocalRotation, Curve.NonLinear, AnimationTime);
    }

    private void MoveLight(Vector3 to, Vector3 from) => _posAnim.StartAnimation(to, from, Curve.NonLinear, AnimationTime / 2);

    /// <summary>The mode has hidden it to make room for what isn't there.</summary>
    private void ShowGround()
    {
        foreach (var name in BaseBody.MainSurfaceNames)
            if (BaseBody.GetSurface(name) is { } ground)
                ground.SceneObject.Active = true;
    }
}
