/*
 * Sizes, bends and turns the two tail ribbons of a comet and fades them in and out. Each update
 * first runs UpdateTransformation, which works only while TailAlpha, left by the update before,
 * isn't 0; then it moves TailAlpha on and hands it to SetAlpha for both tails. GetComaParameters
 * fills _tailLength and _scaleCorrection, which TailPixelSize and the opacity use afterwards.
 */
using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The head of a comet with its two tails: gas that streams straight away from the Sun, and dust that stays behind on the comet's way.</summary>
public class CometTailSurface : SpriteSurface
{
    private const double MotionDays = 0.01, LongestByComa = 20;
    private const float WidestByComa = 10;

    private double _scaleCorrection = 1;
    private double _tailLength;
    private DepthGroup? _depths;

    /// <summary>Set in the template.</summary>
    public CometMesh? DustTail { get; set; }
    public CometMesh? GasTail { get; set; }
    public Color DustColor { get; set; }
    public Color GasColor { get; set; }

    /// <summary>How much of the tails is shown.</summary>
    public float TailAlpha { get; private set; }

    /// <summary>A factor on the estimated sizes.</summary>
    public virtual double ComaSizeCorrection => 1;

    public float TailPixelSize => SkyCoreBase.Navigator is not { } navigator ? 0 : SkyUtils.PixelSizeByRadius(
        SkyScreen.Height, Viewer.Tan, _tailLength, Vector3D.Distance(SolarObject.GetPosition(TimeData.Jd, navigator), Viewer.Position));

    public override void UpdateTransformation()
    {
        if (TailAlpha == 0 || SolarObject is not CometSolarObject comet || SkyCoreBase.Navigator is not { } navigator)
            return;
        var jd = TimeData.Jd;
        var fromSun = comet.GetPosition(jd, Vector3D.Zero);
        _scaleCorrection = comet.GetComaParameters(jd, navigator, Viewer, fromSun.Length, out var diameter, out _tailLength);
        // Yscale is divided by the diameter, so 0 has to leave here.
        if (diameter == 0 || DustTail == null || GasTail == null)
            return;
        var size = diameter * ComaSizeCorrection;
        (DustTail.SceneObject.LocalScale, GasTail.SceneObject.LocalScale) = (new Vector3((float)size), new Vector3((float)size));
        // A ribbon is about 2 * Yscale long before scaling, hence the half: a tail of 10 diameters
        // gives Yscale 5. The cap of 20 stops it at about 40 diameters.
        DustTail.Yscale = GasTail.Yscale = (float)Math.Min(_tailLength / diameter * 0.5, LongestByComa);
        DustTail.Xscale = Math.Min(DustTail.Yscale, WidestByComa);

        var sight = (comet.GetPosition(jd, navigator) - Viewer.Position).Normalized;
        var (away, motion) = (fromSun.Normalized, (fromSun - comet.GetPosition(jd - MotionDays, Vector3D.Zero)).Normalized);

        // To which side the way bends as it is seen, and how much.
        var bend = (float)Math.Clamp(5 * Vector3D.Dot(Vector3D.Cross(away, motion), sight), -1, 1);
        // A way that is seen edge-on gives bend 0 and a straight tail; a dot product of 0.1 gives
        // 0.5, and from 0.2 on the bend is full.
        DustTail.Xshift = bend * (DustTail.Yscale + GasTail.Xscale);
        // Turns the ribbon's flat side to the viewer and its y axis, along which it runs, away
        // from the Sun.
        var turn = QuaternionD.LookRotation(sight, away);
        GasTail.SceneObject.Rotation = Viewer.AstroToScene(turn, jd, true);
        DustTail.SceneObject.Rotation = Viewer.AstroToScene(QuaternionD.AngleAxis(-0.1 * bend, sight) * turn, jd, true);

        // The tails reach far out of the space that the comet's own size would need.
        for (var up = SceneObject.Parent; _depths == null && up != null; up = up.Parent)
            _depths = up.Get<DepthGroup>();
        // The radius is only raised here: with Yscale 5 and size 2 it becomes at least 25, while
        // the tail is about 20 long.
        if (_depths != null)
            _depths.Radius = Math.Max(_depths.Radius, (float)(2.5 * DustTail.Yscale * size));
    }

    public virtual void SetAlpha(CometMesh? tail, Color color, float value)
    {
        if (tail == null)
            return;
        value = Math.Clamp(value, 0, 1);
        var tint = VisualState.GetColorByKey?.Invoke("object", null) ?? new Color(1, 1, 1);
        // CometMesh gave each tail its own copy of the material, so the colour of one doesn't
        // reach the other.
        tail.MeshRenderer?.SharedMaterial?.Set(ColorID, new Color(color.R * tint.R, color.G * tint.G, color.B * tint.B, value));
        if (tail.SceneObject.Active != value > 0)
            tail.SceneObject.Active = value > 0;
    }

    protected override void OnUpdate()
    {
        UpdateTransformation();
        UpdateMaterial();
        var shown = (float)(Opacity * InfoState.AnimationAlpha(SolarObject, TimeData.Jd) * _scaleCorrection);
        var isHidden = SolarObject is not CometSolarObject comet || !comet.MayTailBeVisible(TimeData.Jd) || InfoState.IsAnimating || InfoState.IsInfoMode;
        // A drop in the shown opacity is followed at once: 0.8 with shown 0.3 goes on from 0.3.
        // Only rising and hiding take time.
        var alpha = Math.Min(TailAlpha, shown);
        MathEx.GoTo(ref alpha, isHidden ? 0 : shown, InfoState.AnimationSpeed(Clock.Delta));
        TailAlpha = alpha;
        SetAlpha(DustTail, DustColor, TailAlpha);
        SetAlpha(GasTail, GasColor, TailAlpha);
    }
}
