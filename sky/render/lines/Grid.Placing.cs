/*
 * Moves, scales and fades each line and caption that has a scene object, and destroys the object
 * once it is invisible and no longer wanted. Both Place methods work alike: IsSeen turns the stamp
 * of this frame into a wish, and alpha then goes towards 1 or 0 by the given step. Only the object
 * goes; the record stays in its dictionary until Forget takes it. Both remove entries from the
 * active lists, so the caller walks those backwards.
 */
using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

// Where lines and captions stand, and how they come and go.
public sealed partial class Grid
{
    /// <summary>
    /// More than 90, so that a caption lying nearly level does not flip to and fro. One that turns
    /// at 106° then stands at 74°, and must tilt 31° back before it turns again.
    /// </summary>
    private const double UpsideDownDegrees = 105;

    // Points: a number may stand at any angle.
    private const float HalfNumber = 16;

    /// <summary>Names matter more than numbers, of which there are many.</summary>
    private bool IsUnderName(Vector3D direction, IViewer viewer) => _names.IsAlive() && viewer.WorldToScreenCenteredPoint(direction) is { Z: > 0 } place
        && _names!.HasNameAt(new((float)place.X, (float)place.Y), HalfNumber * Utils.PixelScale(1));

    /// <summary>
    /// The setting is asked too, because UpdateVisibility can run twice in one frame and stamps of
    /// the first run would still match.
    /// </summary>
    private bool IsSeen(int frameWhenVisible) => _settings!.GridVisible.Value != GridVisibility.Off && frameWhenVisible == Clock.Frame;

    private void Place(GridLine line, in GridView view, IViewer viewer, float step)
    {
        var isSeen = IsSeen(line.FrameWhenVisible);
        // Neighbouring levels fade into each other; lines from farther levels, or parallels too
        // near the pole for the present step, vanish at once.
        if (Math.Abs(line.Level - view.Level) > 1 || (!line.IsMeridian && Math.Abs(line.Angle) > GridSteps.Quarter - (view.ParallelStep / 2)))
            line.Alpha = 0;
        var renderer = line.Line!;
        if (line.Alpha == 0 && !isSeen)
        {
            renderer.SceneObject.Destroy();
            line.Line = null;
            _activeLines.Remove(line);
            return;
        }

        // The mesh touches its own origin. That point is laid where one looks: there it is exact in single precision, however near one looks.
        var d = view.Direction;
        // The point of the circle nearest to the view: at its altitude on a meridian, at its
        // azimuth on a parallel. The tiny minimum avoids a division by zero when looking straight
        // at a pole.
        var (u, turn) = line.IsMeridian
            ? (new Vector3D(0, d.Y, view.Horizontal), QuaternionD.XRotation(-Math.Atan2(d.Y, view.Horizontal)))
            : (new Vector3D(d.X, 0, d.Z) / Math.Max(view.Horizontal, 1e-20), QuaternionD.YRotation(Math.Atan2(d.X, d.Z)));
        var material = renderer.Material!;
        if (line.IsMeridian)
        {
            // The four meridians at whole quarters get 0, the others the sine of one parallel
            // step, 0.17 for 10°. With ZenithNadir on, all meridians of the horizon's grid get the
            // sine.
            var hasHole = line.Angle % GridSteps.Quarter != 0 || (!line.IsEquatorial && _settings!.ZenithNadir.Value);
            material.Set(_forwardId, new Vector4((Vector3)(turn.Inverse() * Vector3D.Forward), 0));
            material.Set(_holeId, hasHole ? (float)Math.Sin(GridLine.Radians(view.ParallelStep)) : 0);
        }
        material.Set(_lineWidthId, LineWidth * Utils.PixelScale(0));
        var place = renderer.SceneObject;
        place.Rotation = viewer.AstroToScene(view.Frame * line.LocalRot * turn, true);
        place.Position = viewer.AstroToScene(view.Frame * (line.LocalPos + (line.LocalRot * u * line.Scale)) * view.Radius, true, true);
        place.LocalScale = new((float)(view.Radius * line.Scale));

        var alpha = line.Alpha;
        if (!MathEx.GoTo(ref alpha, isSeen ? 1 : 0, step))
            material.Set(_alphaId, alpha);
        line.Alpha = alpha;
        place.Active = alpha > 0;
    }

    private void Place(GridCaption caption, in GridView view, IViewer viewer, float step)
    {
        var isSeen = IsSeen(caption.FrameWhenVisible);
        if (Math.Abs(caption.Line.Level - view.Level) > 1 || Math.Abs(caption.Altitude) > GridSteps.Quarter - (view.ParallelStep / 2))
            caption.Alpha = 0;
        var place = caption.Text!.SceneObject;
        if (caption.Alpha == 0 && !isSeen)
        {
            place.Destroy();
            caption.Text = null;
            _activeCaptions.Remove(caption);
            return;
        }
        place.Position = viewer.AstroToScene(view.Frame * caption.LocalPos * view.Radius, true, true);
        var direction = place.Position / place.Position.Length();
        var rotation = viewer.AstroToScene(view.Frame * caption.LocalRot, true);
        if (caption.IsTurned)
            rotation = Quaternion.CreateFromAxisAngle(direction, MathF.PI) * rotation;
        place.Rotation = rotation;
        // Follows the field of view: half the field gives half the scale. A caption 60° off the Z
        // axis is halved once more by direction.Z.
        place.LocalScale = new((float)(view.Radius * view.Fov / 90) * direction.Z);

        var tilt = Vector3D.Angle(Vector3D.Up, Vector3.Transform(Vector3.UnitY, rotation)) * 180 / Math.PI;
        var alpha = caption.Alpha;
        var hasArrived = MathEx.GoTo(ref alpha, isSeen && tilt <= UpsideDownDegrees && !IsUnderName(view.Frame * caption.LocalPos, viewer) ? 1 : 0, step);
        caption.Alpha = alpha;
        // Turns only while invisible: a caption that tips over fades out first, is turned here,
        // and fades in again from the next frame on.
        if (alpha <= 0 && tilt > UpsideDownDegrees)
            caption.IsTurned = !caption.IsTurned;
        var isBelow = Vector3D.Dot(view.Frame * caption.LocalPos, SkyCoreBase.Navigator!.Up(_timeData!.Jd)) < 0;
        if (!hasArrived || caption.IsBelow != isBelow)
        {
            caption.IsBelow = isBelow;
            Paint(caption);
        }
        place.Active = alpha > 0;
    }
}
