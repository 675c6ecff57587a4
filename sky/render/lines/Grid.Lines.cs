/*
 * Chooses the lines and captions near the picture for one frame and makes their scene objects on
 * demand. FindLines walks the meridians, then the parallels, in whole steps of the view; Line
 * fetches or creates each record, and Show stamps it with the current frame and goes on to its
 * captions. Place reads these stamps later in the same frame to fade things in or out, so
 * FindLines has to run before it.
 */
namespace Ostrel.Sky;

// Which lines and captions are in view.
public sealed partial class Grid
{
    private bool _mayMakeCaption;

    private void FindLines(in GridView view)
    {
        _mayMakeCaption = true;
        var (halfWidth, halfHeight) = (view.AzimuthInterval / 2, view.AltitudeInterval / 2);
        var step = view.MeridianStep;
        // Close to a pole the meridians crowd together, so the whole circle of them is asked for.
        // At a field of 90° the step is 10° and half the height 45°, so this begins beyond an
        // altitude of 35°.
        if (Math.Abs(Math.Abs(view.Altitude) - GridSteps.Quarter) < view.ParallelStep + halfHeight)
            for (var azimuth = 0; azimuth < GridSteps.Circle; azimuth += step)
                Show(Line(true, view, azimuth), view);
        else
            for (var azimuth = FirstFrom(view.Azimuth - halfWidth, step); azimuth <= view.Azimuth + halfWidth; azimuth += step)
                Show(Line(true, view, MathEx.Remainder(azimuth, GridSteps.Circle)), view);

        step = view.ParallelStep;
        // The outermost parallel stands one step from the pole: with steps of 10° it is the one at
        // 80°.
        for (var altitude = FirstFrom(view.Altitude - halfHeight, step); altitude <= view.Altitude + halfHeight; altitude += step)
            if (Math.Abs(altitude) <= GridSteps.Quarter - step)
                Show(Line(false, view, altitude), view);
    }

    /// <summary>The last whole step up to an angle.</summary>
    private static int FirstFrom(int angle, int step) => angle - MathEx.Remainder(angle, step);

    private GridLine Line(bool isMeridian, in GridView view, int angle)
    {
        // The level is part of the key, so lines of two levels at one angle are separate objects
        // and one can fade out while the other fades in.
        var key = (isMeridian, isMeridian && _isEquatorial, view.Level, angle);
        if (!_lines.TryGetValue(key, out var line))
            _lines[key] = line = new(isMeridian, key.Item2, view.Level, angle);
        return line;
    }

    private void Show(GridLine line, in GridView view)
    {
        if (!line.IsVisible(view.Azimuth, view.Altitude, view.AzimuthInterval, view.AltitudeInterval))
            return;
        line.FrameWhenVisible = Clock.Frame;
        if (line.Line == null)
        {
            // The object starts inactive, and Place switches it on once its alpha is above 0.
            var made = (line.IsMeridian ? MeridianTemplate : ParallelTemplate)!.Create(SceneObject);
            (made.Name, made.Active, line.Line) = ((line.IsMeridian ? "meridian" : "parallel") + line.Angle, false, made.Get<MeshRenderer>());
            line.Line!.Material!.Set(_lineColorId, _color);
            _activeLines.Add(line);
        }
        if (line.IsMeridian)
            ShowCaptionsOfMeridian(line, view);
        else if (Math.Abs(line.Angle) <= view.PolarLimit)
            ShowCaptionsOfParallel(line, view);
    }

    // Captions stand in the middle of every second field.
    private void ShowCaptionsOfMeridian(GridLine line, in GridView view)
    {
        var step = view.ParallelStep;
        var (from, to) = (view.Altitude - (view.AltitudeInterval / 2), view.Altitude + (view.AltitudeInterval / 2));
        // Every second meridian carries its captions only up to about four steps from the poles,
        // where neighbours come too close: about 50° with steps of 10°.
        if (line.Angle / view.MeridianStep % 2 == 0)
            (from, to) = (Math.Max(from, (4 * step) - GridSteps.Quarter), Math.Min(to, GridSteps.Quarter - (4 * step)));
        for (var position = FirstFrom(from, 2 * step); position <= to; position += 2 * step)
            if (Math.Abs(position + (step / 2f)) <= view.PolarLimit)
                Show(line.Caption(position + (step / 2f)), view);
    }

    private void ShowCaptionsOfParallel(GridLine line, in GridView view)
    {
        var step = view.MeridianStep;
        var (from, to) = (view.Azimuth - (view.AzimuthInterval / 2), view.Azimuth + (view.AzimuthInterval / 2));
        for (var position = FirstFrom(from, 2 * step); position <= to; position += 2 * step)
            Show(line.Caption(MathEx.Remainder(position, GridSteps.Circle) + (step / 2f)), view);
    }

    private void Show(GridCaption caption, in GridView view)
    {
        // Compares straight distances between points of the unit sphere, not angles. A field of
        // 60° gives a reach of 0.5, which is about 29° from the middle.
        var reach = Math.Sin(view.Fov * Math.PI / 360);
        if (reach * reach <= Vector3D.SqrDistance(caption.LocalPos, view.Direction))
            return;
        // Stamped even if no text may be made now; the caption then has its turn in a later frame.
        caption.FrameWhenVisible = Clock.Frame;
        if (caption.Text != null || !_mayMakeCaption)
            return;

        // A text costs time: one a frame, unless the picture must be complete at once.
        _mayMakeCaption = _settings!.TemporarilyDisableEffects.Value;
        var made = CaptionTemplate!.Create(SceneObject);
        (made.Name, made.Active, caption.Text, caption.Alpha) = (caption.Line.Text, false, made.Get<TextMesh>(), 0);
        caption.Text!.Text = caption.Line.Text;
        Paint(caption);
        _activeCaptions.Add(caption);
    }
}
