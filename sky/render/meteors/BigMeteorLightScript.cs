namespace Ostrel.Sky;

/// <summary>A meteor as a shining head and a line through its latest places.</summary>
public sealed class BigMeteorLightScript : BaseMeteorLightScript
{
    /// <summary>How much wider a meteor on the usual sphere is than its line.</summary>
    private const float BIG_METEOR_TRAJECTORY_STRETCH = 100;
    private const float SmallestChange = 1e-10f;

    private Vector3D[] tailPath = [];
    private int tailStart;
    private int tailWasVisible;
    private bool tailInit;
    private Color lastColor = new(0, 0, 0, 0);

    /// <summary>Set by the template.</summary>
    public PlainLineMesh? tail { get; set; }
    public MeteorLightPointObject? point { get; set; }

    /// <summary>Frames that the line reaches back, and that it follows a head which has left the screen.</summary>
    public int tailLength { get; set; } = 16;

    public override void PrepareForReuse() => (tailInit, tailWasVisible) = (false, 0);

    protected override void OnCreate() => tailPath = new Vector3D[tailLength];

    // After the camera, and after the meteor has moved.
    protected override void OnLateUpdate()
    {
        if (Light is not { } track || tail == null || point == null || SkyCoreBase.Viewer is not { } viewer)
            return;
        var head = (Vector3D)track.headPosition;
        point.PixelSize = tail.LineWidth = LineWidth * ((BIG_METEOR_TRAJECTORY_STRETCH / (float)head.magnitude * 40) + 1);
        point.SceneObject.Position = viewer.AstroToScene(head, fixedCameraMode: true, ignoreViewerPosition: true);
        if (SkyUtils.IsVisible(head.normalized, viewer.Rotation, viewer.Tan, 0))
            tailWasVisible = tailLength;

        // A line is measured from the Earth, a meteor from the observer.
        head += viewer.Position;
        tailPath[tailStart] = head;
        if (tailWasVisible > 0)
        {
            if (!tailInit)
                Array.Fill(tailPath, head);
            tailInit = true;
            tail.Viewer = viewer;
            tail.GenerateMesh(tailPath, (tailStart + 1) % tailLength, tailLength, head);
        }
        tailStart = (tailStart + 1) % tailLength;
        tailWasVisible = Math.Max(tailWasVisible - 1, 0);

        var color = GetColor(track.alpha);
        var (r, g, b, a) = (color.R - lastColor.R, color.G - lastColor.G, color.B - lastColor.B, color.A - lastColor.A);
        if ((r * r) + (g * g) + (b * b) + (a * a) < SmallestChange)
            return;
        lastColor = color;
        (tail.LineColor, tail.DotColor) = (color, color with { A = 0 });
        point.UpdateColor(color);
    }
}
