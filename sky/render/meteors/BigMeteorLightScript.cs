namespace Ostrel.Sky;

/// <summary>A meteor as a shining head and a line through its latest places.</summary>
public sealed class BigMeteorLightScript : BaseMeteorLightScript
{
    /// <summary>How much wider a meteor on the usual sphere is than its line.</summary>
    private const float BIG_METEOR_TRAJECTORY_STRETCH = 100;
    private const float SmallestChange = 1e-10f;

    private Vector3D[] _tailPath = [];
    private int _tailStart;
    private int _tailWasVisible;
    private bool _tailInit;
    private Color _lastColor = new(0, 0, 0, 0);

    /// <summary>Set by the template.</summary>
    public PlainLineMesh? Tail { get; set; }
    public MeteorLightPointObject? Point { get; set; }

    /// <summary>Frames that the line reaches back, and that it follows a head which has left the screen.</summary>
    public int TailLength { get; set; } = 16;

    public override void PrepareForReuse() => (_tailInit, _tailWasVisible) = (false, 0);

    protected override void OnCreate() => _tailPath = new Vector3D[TailLength];

    // After the camera, and after the meteor has moved.
    protected override void OnLateUpdate()
    {
        if (Light is not { } track || Tail == null || Point == null || SkyCoreBase.Viewer is not { } viewer)
            return;
        var head = (Vector3D)track.HeadPosition;
        Point.PointSize = Tail.LineWidth = LineWidth * ((BIG_METEOR_TRAJECTORY_STRETCH / (float)head.Length * 40) + 1);
        Point.SceneObject.Position = viewer.AstroToScene(head, fixedCameraMode: true, ignoreViewerPosition: true);
        if (SkyUtils.IsVisible(head.Normalized, viewer.Rotation, viewer.Tan, 0))
            _tailWasVisible = TailLength;

        // A line is measured from the Earth, a meteor from the observer.
        head += viewer.Position;
        _tailPath[_tailStart] = head;
        if (_tailWasVisible > 0)
        {
            if (!_tailInit)
                Array.Fill(_tailPath, head);
            _tailInit = true;
            Tail.Viewer = viewer;
            Tail.GenerateMesh(_tailPath, (_tailStart + 1) % TailLength, TailLength, head);
        }
        _tailStart = (_tailStart + 1) % TailLength;
        _tailWasVisible = Math.Max(_tailWasVisible - 1, 0);

        var color = GetColor(track.Alpha);
        var (r, g, b, a) = (color.R - _lastColor.R, color.G - _lastColor.G, color.B - _lastColor.B, color.A - _lastColor.A);
        if ((r * r) + (g * g) + (b * b) + (a * a) < SmallestChange)
            return;
        _lastColor = color;
        (Tail.LineColor, Tail.DotColor) = (color, color with { A = 0 });
        Point.UpdateColor(color);
    }
}
