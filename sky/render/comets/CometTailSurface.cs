using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The head of a comet with its two tails: gas that streams straight away from the Sun, and dust that stays behind on the comet's way.</summary>
public class CometTailSurface : SpriteSurface
{
    private const double MotionDays = 0.01, LongestByComa = 20;
    private const float WidestByComa = 10;

    private double scaleCorrection = 1;
    private double _tailLength;
    private DepthGroup? _depths;

    /// <summary>Set in the template.</summary>
    public CometMesh? dustTail { get; set; }
    public CometMesh? gasTail { get; set; }
    public Color dustColor { get; set; }
    public Color gasColor { get; set; }

    /// <summary>How much of the tails is shown.</summary>
    public float tailAlpha { get; private set; }

    /// <summary>A factor on the estimated sizes.</summary>
    public virtual double ComaSizeCorrection => 1;

    public float TailPixelSize => SkyCoreBase.Navigator is not { } navigator ? 0 : SkyUtils.PixelSizeByRadius(
        SkyScreen.Height, Viewer.Tan, _tailLength, Vector3D.Distance(solarObject.GetPosition(timeData.Jd, navigator), Viewer.Position));

    public override void UpdateTransformation()
    {
        if (tailAlpha == 0 || solarObject is not CometSolarObject comet || SkyCoreBase.Navigator is not { } navigator)
            return;
        var jd = timeData.Jd;
        var fromSun = comet.GetPosition(jd, Vector3D.zero);
        scaleCorrection = comet.GetComaParameters(jd, navigator, Viewer, fromSun.magnitude, out var diameter, out _tailLength);
        if (diameter == 0 || dustTail == null || gasTail == null)
            return;
        var size = diameter * ComaSizeCorrection;
        (dustTail.SceneObject.LocalScale, gasTail.SceneObject.LocalScale) = (new Vector3((float)size), new Vector3((float)size));
        dustTail.yscale = gasTail.yscale = (float)Math.Min(_tailLength / diameter * 0.5, LongestByComa);
        dustTail.xscale = Math.Min(dustTail.yscale, WidestByComa);

        var sight = (comet.GetPosition(jd, navigator) - Viewer.Position).normalized;
        var (away, motion) = (fromSun.normalized, (fromSun - comet.GetPosition(jd - MotionDays, Vector3D.zero)).normalized);

        // To which side the way bends as it is seen, and how much.
        var bend = (float)Math.Clamp(5 * Vector3D.Dot(Vector3D.Cross(away, motion), sight), -1, 1);
        dustTail.xshift = bend * (dustTail.yscale + gasTail.xscale);
        var turn = QuaternionD.LookRotation(sight, away);
        gasTail.SceneObject.Rotation = Viewer.AstroToScene(turn, jd, true);
        dustTail.SceneObject.Rotation = Viewer.AstroToScene(QuaternionD.AngleAxis(-0.1 * bend, sight) * turn, jd, true);

        // The tails reach far out of the space that the comet's own size would need.
        for (var up = SceneObject.Parent; _depths == null && up != null; up = up.Parent)
            _depths = up.Get<DepthGroup>();
        if (_depths != null)
            _depths.Radius = Math.Max(_depths.Radius, (float)(2.5 * dustTail.yscale * size));
    }

    public virtual void SetAlpha(CometMesh? tail, Color color, float value)
    {
        if (tail == null)
            return;
        value = Math.Clamp(value, 0, 1);
        var tint = VisualState.GetColorByKey?.Invoke("object", null) ?? new Color(1, 1, 1);
        tail.meshRenderer?.SharedMaterial?.Set(ColorID, new Color(color.R * tint.R, color.G * tint.G, color.B * tint.B, value));
        if (tail.SceneObject.Active != value > 0)
            tail.SceneObject.Active = value > 0;
    }

    protected override void OnUpdate()
    {
        UpdateTransformation();
        UpdateMaterial();
        var shown = (float)(opacity * InfoState.AnimationAlpha(solarObject, timeData.Jd) * scaleCorrection);
        var isHidden = solarObject is not CometSolarObject comet || !comet.MayTailBeVisible(timeData.Jd) || InfoState.IsAnimating || InfoState.IsInfoMode;
        var alpha = Math.Min(tailAlpha, shown);
        MathEx.go_to(ref alpha, isHidden ? 0 : shown, InfoState.AnimationSpeed(Clock.Delta));
        tailAlpha = alpha;
        SetAlpha(dustTail, dustColor, tailAlpha);
        SetAlpha(gasTail, gasColor, tailAlpha);
    }
}
