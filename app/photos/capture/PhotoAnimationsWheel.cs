using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>A ring round the pointer that fills while the button is held. When it is full, the photo is taken.</summary>
public sealed class PhotoAnimationsWheel : Control
{
    private const float Faint = 0.35f;

    /// <summary>Seconds; a little longer than the filling, so that the full ring is seen.</summary>
    private const float FillSeconds = 1;
    private const float GrowSeconds = 0.2f;
    private const float StartScale = 0.6f;

    private float _progress;
    private int _filled;

    public event Action? StartWheelAnimation;
    public event Action? EndWheelAnimation;

    /// <summary>Clockwise from the top; set by the template.</summary>
    public IReadOnlyList<Sprite> Segments { get; set; } = [];

    public bool IsAnimating { get; private set; }

    /// <summary>0 to 1.</summary>
    public float Progress => Math.Min(_progress / FillSeconds, 1);

    /// <summary>Of a segment, from the top.</summary>
    internal static float AngleDegrees(int index, int count) => -360f / count * (index + 0.5f);

    /// <param name="pos">Pixels from the window's lower left corner.</param>
    public void StartAnimation(Vector2 pos)
    {
        BorderMin = (pos / PixelScale) - (DesignSize / 2);
        (IsAnimating, _progress, _filled) = (true, 0, 0);
        foreach (var segment in Segments)
            segment.Alpha = Faint;
        SceneObject.LocalScale = new(StartScale, StartScale, 1);
        SetActive(true);
        StartWheelAnimation?.Invoke();
    }

    public void StopAnimation()
    {
        IsAnimating = false;
        SetActive(false);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        for (var i = 0; i < Segments.Count; i++)
        {
            var angle = float.DegreesToRadians(AngleDegrees(i, Segments.Count));
            var (sin, cos) = MathF.SinCos(angle + (MathF.PI / 2));

            // From the middle, by half of this.
            Segments[i].BorderMin = new Vector2(cos, sin) * (DesignSize.X - Segments[i].DesignSize.Y);
            Segments[i].SceneObject.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, angle);
        }
    }

    protected override void OnUpdate()
    {
        if (!IsAnimating)
            return;
        _progress += Clock.Delta;
        var scale = float.Lerp(StartScale, 1, Math.Min(_progress / GrowSeconds, 1));
        SceneObject.LocalScale = new(scale, scale, 1);
        var step = FillSeconds / Segments.Count;
        if (_filled < Segments.Count && _progress >= step * (_filled + 1))
            Segments[_filled++].Alpha = 1;
        if (_filled < Segments.Count || _progress < FillSeconds + (step / 2))
            return;
        StopAnimation();
        EndWheelAnimation?.Invoke();
    }
}
