using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>Rings round the middle of the picture, each with the angle that it spans at the present zoom.</summary>
public sealed class Ruler : Control
{
    private const float Still = 1e-6f;

    /// <summary>Points; half of it lies between a ring and the middle of its label.</summary>
    private const int TextOffset = 24;

    private ISkyCamera? _skyViewer;
    private ISkySettings? _settings;
    private float _lastFieldOfView;
    private float _lastHeight;
    private float _alpha;
    private int _targetAlpha;

    public RulerMesh PortraitMesh { get; set; } = null!;
    public RulerMesh LandscapeMesh { get; set; } = null!;

    /// <summary>A label for each ring.</summary>
    public IReadOnlyList<SpriteText> Radiuses { get; set; } = [];

    // A photo that is seen turned by a quarter has its rings in the same picture: only the labels turn.
    public bool IsPortrait => SkyScreen.Height > SkyScreen.Width;
    private RulerMesh Mesh => IsPortrait ? PortraitMesh : LandscapeMesh;

    /// <summary>Pixels.</summary>
    public double Radius(int i) => Mesh.RadiiInPixels[i];

    public void UpdateAll()
    {
        // Hidden, its rings would get a mesh that nobody disposes of.
        if (!IsRunning)
            return;
        (PortraitMesh.SceneObject.Active, LandscapeMesh.SceneObject.Active) = (IsPortrait, !IsPortrait);
        Mesh.CreateMesh();
        UpdateColor();
        SetTexts();
        SceneObject.LocalRotation = _skyViewer?.CustomLandscapeOrientation == true
            ? Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -MathF.PI / 2)
            : Quaternion.Identity;
    }

    public void UpdateColor() => Mesh.UpdateColor();

    public void Enable(bool enable, bool force)
    {
        _targetAlpha = enable ? 1 : 0;
        if (enable)
            SceneObject.Active = true;
        if (force)
            Fade();
    }

    protected override void OnStart()
    {
        _settings = ServiceInitializer.Instance<ISkySettings>();
        _skyViewer = SkyCoreBase.Viewer as ISkyCamera;
        UpdateAll();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        SkyScreen.Changed += UpdateAll;
        if (_skyViewer != null)
            UpdateAll();
    }

    protected override void OnDisable()
    {
        SkyScreen.Changed -= UpdateAll;
        base.OnDisable();
    }

    protected override void OnLateUpdate()
    {
        Fade();
        if (_skyViewer is not { } viewer)
            return;
        var isStill = Math.Abs(viewer.FieldOfView - _lastFieldOfView) < Still && Math.Abs(viewer.Height - _lastHeight) < Still;
        if (!isStill || _settings?.TemporarilyDisableEffects.Value == true)
            SetTexts();
    }

    private void SetTexts()
    {
        if (_skyViewer == null)
            return;
        (_lastFieldOfView, _lastHeight) = (_skyViewer.FieldOfView, _skyViewer.Height);
        for (var i = 0; i < Radiuses.Count; i++)
        {
            Radiuses[i].Text = FormatUtils.DegreeToStringShort(Mesh.RadiusInDegrees(i), false, false);
            Radiuses[i].BorderMin = new(0, Even((int)((Radius(i) * 2 / PixelScale) + TextOffset)));
        }
    }

    /// <summary>The next even number: half of it is whole, and texts stay sharp.</summary>
    internal static int Even(int points) => points + (points & 1);

    private void Fade()
    {
        MathEx.GoTo(ref _alpha, _targetAlpha, _settings?.TemporarilyDisableEffects.Value == true ? 1 : Clock.Delta);
        Mesh.SetMeshAlpha(_alpha);
        Alpha = _alpha;
        SceneObject.Active = _alpha > 0 || _targetAlpha > 0;
    }
}
