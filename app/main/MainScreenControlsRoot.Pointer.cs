using System.Numerics;

namespace Ostrel.NoctovaPro;

// Where the arrow to an object out of view stands: at the edge in its direction, clear of every control. Points from the lower left corner.
public sealed partial class MainScreenControlsRoot
{
    private const float PointerMargin = 10;

    // So far a minimized panel's strip reaches above its picture.
    private const float StripTop = 30;

    // Where a control opens in its place, the arrow glides to the next free one. Points and seconds.
    private const float Jump = 40, GlideSeconds = 0.3f;

    private Vector2 _pointerTarget, _glideFrom;
    private float _glide = 1;

    /// <summary>Moves a point back towards the middle until it is on the inner side of an upright line, or meets the end of that line's range.</summary>
    /// <param name="noSideResult">It ends on the line in any case.</param>
    public static Vector2 ClampPointerV(Vector2 p, Vector2 direction, bool isLeftBound,
        float x, float? yMin = null, float? yMax = null, bool noSideResult = false)
    {
        if ((isLeftBound ? p.X > x : p.X < x) || p.Y < yMin || p.Y > yMax)
            return p;
        var end = direction.Y > 0 ? yMin : yMax;
        if (direction.X == 0)
        {
            if (end is { } y)
                p.Y = y;
            else
                p.X = x;
        }
        else if (direction.Y == 0)
        {
            p.X = x;
        }
        else
        {
            var t = (x - p.X) / direction.X;
            if (end is { } y && (y - p.Y) / direction.Y is var toEnd && Math.Abs(t) >= Math.Abs(toEnd))
                t = toEnd;
            p += t * direction;
            p.Y = Math.Min(Math.Max(p.Y, yMin ?? float.NegativeInfinity), yMax ?? float.PositiveInfinity);
        }

        return noSideResult ? p with { X = x } : p;
    }

    /// <summary>The same for a level line.</summary>
    public static Vector2 ClampPointerH(Vector2 p, Vector2 direction, bool isTopBound,
        float y, float? xMin = null, float? xMax = null, bool noSideResult = false) =>
        Swap(ClampPointerV(Swap(p), Swap(direction), !isTopBound, y, xMin, xMax, noSideResult));

    /// <param name="direction">Of the object on the screen, of length 1.</param>
    /// <returns>The arrow's lower left corner.</returns>
    public Vector2 CalcPointerPosition(Vector2 direction, float pointerSize)
    {
        var (target, before) = (FreePointerPosition(direction, pointerSize), _pointerTarget);
        _pointerTarget = target;
        if (PointerArrow is not { Alpha: > 0 } arrow)
            _glide = 1;
        else if (Vector2.Distance(target, before) > Jump)
            (_glideFrom, _glide) = (arrow.BorderMin - target, 0);
        MathEx.GoTo(ref _glide, 1, Clock.Delta / GlideSeconds);
        return target + (_glideFrom * (1 - (_glide * _glide * (3 - (2 * _glide)))));
    }

    private Vector2 FreePointerPosition(Vector2 direction, float pointerSize)
    {
        var scale = PointerArrow?.PixelScale ?? PixelScale;
        var (screen, safe) = (new Vector2(Screen.Width, Screen.Height) / scale, SafeZones.GetInterfaceSafeZoneInsets());
        var column = InterfacePart.Size(true);
        var (top, bottom) = (TopObstacle(), BottomObstacle(safe.Top / scale));
        var isColumnOpen = Device.IsPortrait || bottom <= column.Y / 2;
        var (left, right) = Device.IsPortrait ? (0f, 0f) : (safe.Left / scale, safe.Right / scale);
        if (!isColumnOpen && IsLeft)
            left = column.X + InterfacePart.BorderMin.X;
        else if (!isColumnOpen)
            right = column.X + InterfacePart.BorderMax.X;

        // As if it stood outside, towards the object.
        var reach = pointerSize + PointerMargin;
        var p = (screen / 2) + (direction * screen.Length() / 2) - new Vector2(pointerSize / 2);
        p = ClampPointerV(p, direction, true, left + PointerMargin);
        p = ClampPointerV(p, direction, false, screen.X - right - reach);
        if (isColumnOpen)
        {
            float? from = Device.IsPortrait || IsLeft ? null : InterfacePart.BorderMin.X - reach;
            float? to = Device.IsPortrait || !IsLeft ? null : column.X + InterfacePart.BorderMin.X + PointerMargin;
            p = ClampPointerH(p, direction, true, screen.Y - top - reach, from, to);
            p = ClampPointerH(p, direction, false, bottom + PointerMargin, from, to);
        }

        if (Device.IsPortrait)
            return p;
        float? freeFrom = IsLeft ? column.X + InterfacePart.BorderMin.X + PointerMargin : null;
        float? freeTo = IsLeft ? null : InterfacePart.BorderMin.X - reach;
        p = ClampPointerH(p, direction, true, screen.Y - (safe.Top / scale) - reach, freeFrom, freeTo, true);
        return ClampPointerH(p, direction, false, (safe.Bottom / scale) + PointerMargin, freeFrom, freeTo, true);
    }

    private static Vector2 Swap(Vector2 v) => new(v.Y, v.X);

    private float TopObstacle() =>
        Notices is { IsShowing: true } notices && notices.CalculateDisplayArea() is > 0 and var area ? TimeMachine.BorderMax.Y + area : TimeMachine.Height;

    private float BottomObstacle(float safeTop)
    {
        var panelEdge = AnimatedPanelBorderMaxY?.Invoke()
            ?? (_navigationManager?.TopPanel is { IsMinimized: true } panel ? panel.RootControl.BorderMax.Y : null);
        var strip = panelEdge is { } edge ? Math.Min(Size(true).Y - edge + StripTop - safeTop, MinimizeScenario.TargetVisualHeight) : 0;
        var changing = FastSettings.AnimationControl.ControlSize;
        var bottom = Math.Max(strip, changing != 0 ? changing : FastSettings.DesignSize.Y + FastSettings.BorderMin.Y);
        return MainButtonsBar.Alpha > 0 ? Math.Max(bottom, MainButtonsBar.DesignSize.Y + MainButtonsBar.BorderMin.Y) : bottom;
    }
}
