/*
 * Turns the sky's motion per frame into a smoothed angle for the arcs' shader, and hides the arcs
 * while they are too short to see. The star field assigns TailAngle as it updates, even while this
 * object is inactive, since the setter is what wakes it. OnLateUpdate passes the angle on and
 * compares it with a pixel; OnBeforeDraw adds the width, which depends on the camera's height.
 */
namespace Ostrel.Sky;

/// <summary>Short arcs behind the bright stars while time runs fast.</summary>
public sealed class StarTrails : Component
{
    private const float TailFilter = 0.95f;
    private const float Near = 0.0005f;

    private static readonly PropertyId _tanCameraId = "_TanCamera", _transparencyId = "_Transparency", _rotationId = "_Rotation", _colorId = "_Color";

    private MeshRenderer? _renderer;
    private float _tailAngle;

    /// <summary>Points.</summary>
    public float BaseWidth { get; set; } = 4;
    public float Transparency { get; set; } = 1;

    /// <summary>Degrees.</summary>
    public float MaxTailAngle { get; set; } = 4;

    /// <summary>Set to what the sky turns by in a frame; reads the smoothed opposite of it. Degrees.</summary>
    public float TailAngle
    {
        get => _tailAngle;
        set
        {
            value = Math.Clamp(value, -MaxTailAngle, MaxTailAngle);
            // Each assignment goes a twentieth of the way to -value: with 2 set from 0, the angle
            // reads -0.1, then -0.195.
            var next = (TailFilter * _tailAngle) + ((TailFilter - 1) * value);
            // Without this snap the angle would only creep towards its goal; from 4 degrees it
            // takes 176 assignments of 0 until the object is switched off.
            var isThere = Math.Abs(value + next) < Near;
            _tailAngle = isThere ? -value : next;
            if (value != 0 && !SceneObject.Active)
                SceneObject.Active = true;
            else if (value == 0 && isThere && SceneObject.Active)
                SceneObject.Active = false;
        }
    }

    protected override void OnCreate() => _renderer = SceneObject.Get<MeshRenderer>();

    protected override void OnStart() => SceneObject.LocalRotation = (System.Numerics.Quaternion)SkyUtils.ConjugateJ2000EquatorFrameRot;

    protected override void OnLateUpdate()
    {
        if (_renderer?.Material is not { } material || SkyCoreBase.Viewer is not { } viewer)
            return;
        material.Set(_transparencyId, Transparency);
        material.Set(_rotationId, float.DegreesToRadians(_tailAngle));
        if (VisualState.GetColorByKey is { } color)
            material.Set(_colorId, color("object", null));

        // While the clock follows the real time, arcs are far shorter than a pixel.
        var pixel = 2 * viewer.Tan / viewer.Height;
        _renderer.Enabled = Math.Abs(float.DegreesToRadians(_tailAngle)) > pixel;
    }

    protected override void OnBeforeDraw(Camera camera)
    {
        // Tan over the height is half a pixel at unit distance, so this is half the line's width;
        // its sign follows the arc's direction.
        if (SkyCoreBase.Viewer is { } viewer)
            _renderer?.Material?.Set(_tanCameraId, (float)viewer.Tan * (_tailAngle < 0 ? -BaseWidth : BaseWidth) * Utils.PixelScale(0) / camera.PixelHeight);
    }
}
