using System.Numerics;
using System.Runtime.CompilerServices;

namespace Ostrel;

// Follows the finger, glides on to a row's edge and stops there.
public partial class ListControl
{
    // A glide covers the same share of what is left in every moment, and its last points at an even speed.
    private const double GlideRate = 4;
    private const double EvenPoints = 10;
    private const double Arrived = 1e-5;

    // A finger that has rested so long before it leaves throws nothing.
    private const double RestSeconds = 0.1;

    // A tap on a list faster than this, in points a second, only stops it.
    private const double StopSpeed = 50;

    // A notch moves the list by some pixels at once and by its throw at 60 frames a second; together 183 points at scale 1.
    private const double NotchPixels = 3;
    private const double NotchThrows = 2 * 60;

    private readonly List<double> _snapPoints = [];
    private (bool Fits, bool Floats) _snapPointsFor;
    private bool _hasSize;
    private bool _isThrown;
    private double _wheelRest;
    private double _wheelAim;
    private double _wheelTarget = double.NaN;

    /// <summary>The offset at the leading edge. While a finger pulls past an end it lies outside of the content.</summary>
    public double ScrollPosition { get; protected set; }

    /// <summary>Points a second; a glide keeps the speed with which it began.</summary>
    public double ScrollSpeed { get; protected set; }

    public double TargetPosition { get; protected set; }

    /// <summary>A speed of v runs out after v / friction points.</summary>
    public double ScrollFriction { get; set; } = 2;

    /// <summary>All motion ends at the edge of a row.</summary>
    public bool DiscreteMagnet { get; set; } = true;

    protected double ReleasePosition { get; set; }

    /// <summary>0 at rest.</summary>
    protected double ReleaseTime { get; set; }

    public override bool IsScrollable => true;
    public override bool HasVerticalRespond => Dimension == Vertical;
    public override bool HasHorizontalRespond => Dimension == Horizontal;
    public override bool ScrollsByKeys => IsScrollable && Dimension == Vertical;
    public bool IsGliding => Math.Abs(ScrollPosition - TargetPosition) > 1;

    /// <summary>A touch stops what a hand has thrown. After the wheel, and after keys, it is meant for the row.</summary>
    public override bool ScrollMousePriority => _isThrown && IsGliding;

    private double MaxScroll => Math.Max(0, TotalSpace - InsetedSize);

    public double ClampPos(double pos) => Math.Clamp(pos, 0, MaxScroll);

    public override void OnDisableImplOstrel() => StopScrolling();

    /// <summary>An unfinished glide starts again from here.</summary>
    public void StopScrolling()
    {
        (ScrollSpeed, _isThrown) = (0, false);
        ScrollPosition = ClampPos(ScrollPosition);
        SaveReleaseState();
    }

    public void SaveReleaseState() => (ReleasePosition, ReleaseTime) = (ScrollPosition, Clock.Game);

    /// <param name="discrete">Ends at the edge of a row.</param>
    public void ScrollToPos(double newPos, bool animated, bool discrete)
    {
        if (TotalSpace == 0)
            CalculateOffsets();
        newPos = ClampPos(newPos);
        Aim(newPos, animated);
        TargetPosition = TargetPos(discrete);
        if (discrete)
            ScrollSpeed = (TargetPosition - ScrollPosition) * ScrollFriction;
        SaveReleaseState();
    }

    public void ScrollBySpace(double space, bool discrete) => ScrollToPos(ScrollPosition + space, true, discrete);

    public override void ScrollByKeys(float points) => ScrollBySpace(points, discrete: false);

    /// <summary>Stands at once where the glide would have come to rest.</summary>
    public void EndGlide()
    {
        if (IsGliding)
            Jump(TargetPosition);
    }

    /// <summary>Before the frame is over, with all rows that are in view there.</summary>
    public void Jump(double newPos)
    {
        ScrollToPos(newPos, animated: false, discrete: false);
        var seconds = SecondsForNewRows;
        SecondsForNewRows = double.PositiveInfinity;
        Layout(Parent);
        SecondsForNewRows = seconds;
    }

    /// <summary>Brings an item to the leading edge, below its header.</summary>
    public void ScrollToItem(int section, int index, bool animated)
    {
        if (TotalSpace == 0)
            CalculateOffsets();
        var goal = index >= 0 && Has((section, index)) ? ClampPos(ItemOffsets[section][index] - HeaderSpaces[section]) : 0;
        Aim(goal, animated);
        TargetPosition = goal;
        SaveReleaseState();
    }

    public override void OnMove(Vector2 pos, Vector2 deltaPos)
    {
        if (!CanScrollContent)
        {
            (TargetPosition, ScrollPosition) = (0, 0);
            return;
        }

        var way = Along(deltaPos);
        var beyond = Math.Max(-ScrollPosition, ScrollPosition - MaxScroll);
        if (beyond > 0)
            way *= InsetedSize > 0 ? Math.Max(0, 0.5 - (beyond / InsetedSize)) : 0.5;
        if (way != 0 && Clock.Delta != 0)
            ScrollSpeed = way / Clock.Delta;
        ScrollPosition += way;
        TargetPosition = ScrollPosition;
        SaveReleaseState();
    }

    public override void OnSlide(Vector2 pos, Vector2 deltaPos, float deltaTime)
    {
        if (!CanScrollContent)
            return;
        var way = Along(deltaPos);
        if (way != 0 && deltaTime != 0)
            ScrollSpeed = way / deltaTime;
        else if (Clock.Game - ReleaseTime > RestSeconds)
            ScrollSpeed = 0;
        TargetPosition = TargetPos(DiscreteMagnet);
        (ScrollSpeed, _isThrown) = ((TargetPosition - ScrollPosition) * ScrollFriction, true);
        SaveReleaseState();
    }

    public override void OnWheel(float wheel)
    {
        if (!CanScrollContent)
            return;

        // A touchpad sends small parts of a notch, each of which would snap back.
        if (_wheelRest * wheel < 0)
            _wheelRest = 0;
        _wheelRest += wheel;
        var notches = Math.Truncate(_wheelRest + (Math.Sign(wheel) * 1e-4));
        if (notches == 0)
            return;
        _wheelRest -= notches;

        var way = -notches * NotchPixels / PixelScale;
        var isOnItsWay = ReleaseTime > 0 && TargetPosition == _wheelTarget && Math.Sign(TargetPosition - ScrollPosition) == Math.Sign(way);
        _wheelAim = ClampPos((isOnItsWay ? _wheelAim : ScrollPosition) + way + (way * NotchThrows / ScrollFriction));
        ScrollPosition = ClampPos(ScrollPosition + way);
        ScrollSpeed = (_wheelAim - ScrollPosition) * ScrollFriction;
        (TargetPosition, _isThrown) = (_wheelTarget = TargetPos(DiscreteMagnet), false);
        SaveReleaseState();
    }

    public override void OnClick(Vector2 pos)
    {
        if ((ScrollMousePriority && Math.Abs(ScrollSpeed) > StopSpeed) || ScrollPosition < -ClickLimit || ScrollPosition > MaxScroll + ClickLimit)
        {
            StopScrolling();
            return;
        }

        var place = FromScreen(pos)[Dimension];
        foreach (var (section, header) in VisibleHeaders)
        {
            if (!IsAt(header, place))
                continue;
            OnHeaderClick(section);
            return;
        }

        foreach (var (row, item) in _visibleItems)
        {
            if (!IsAt(item, place))
                continue;
            OnItemClick(row.Section, row.Index);
            return;
        }

        OnBesideClick();
    }

    /// <summary>Where the list may come to rest, in order.</summary>
    [MethodImpl(EarlyCode.Whole)]
    protected virtual IReadOnlyList<double> ListOffsets()
    {
        var now = (Fits: !CanScrollContent, Floats: FloatingHeader);
        if (_snapPoints.Count > 0 && _snapPointsFor == now)
            return _snapPoints;
        _snapPointsFor = now;
        _snapPoints.Clear();
        for (var s = 0; s < HeaderOffsets.Count; s++)
        {
            // An item rests below its header where that stays in view, so a header's space comes after its items.
            var covered = now.Floats ? HeaderSpaces[s] : 0;
            if (!now.Floats)
                _snapPoints.Add(HeaderOffsets[s]);
            if (!now.Fits)
                foreach (var offset in ItemOffsets[s])
                    _snapPoints.Add(offset - covered);
            if (now.Floats)
                _snapPoints.Add((s + 1 < HeaderOffsets.Count ? HeaderOffsets[s + 1] : TotalSpace) - covered);
        }

        return _snapPoints;
    }

    /// <summary>Where the present speed takes the list.</summary>
    protected virtual double TargetPos(bool discrete)
    {
        if (TotalSpace == 0 || ListOffsets() is not { Count: > 0 } points)
            return 0;
        var end = ScrollPosition + (ScrollSpeed / ScrollFriction);
        if (end <= 0 || end >= MaxScroll)
            return ClampPos(end);
        if (!discrete)
            return end;
        var (low, high) = (0, points.Count - 1);
        while (high - low > 1)
        {
            var middle = (low + high) / 2;
            if (end < points[middle])
                high = middle;
            else
                low = middle;
        }

        return Math.Min(end - points[low] < points[high] - end ? points[low] : points[high], MaxScroll);
    }

    /// <summary>The glide.</summary>
    protected override void OnUpdate()
    {
        // The next layout needs the position to find the rows again. Until then a size in pixels of another scale says nothing.
        if (TotalSpace == 0 || _laidOutScale != PixelScale)
            return;
        if (!CanScrollContent)
        {
            (ScrollPosition, ScrollSpeed) = (0, 0);
            SaveReleaseState();
            return;
        }

        if (MouseManager.ScrolledControl == this)
            return;
        if (ReleaseTime > 0)
            Glide();
        if (ReleaseTime > 0 || ClampPos(ScrollPosition) == ScrollPosition)
            return;
        (ScrollPosition, ScrollSpeed) = (ClampPos(ScrollPosition), 0);
    }

    private void Glide()
    {
        if (ClampPos(ScrollPosition) != ScrollPosition)
        {
            var back = (ClampPos(ScrollPosition) - ScrollPosition) * ScrollFriction;
            if (back < 0 != ScrollSpeed < 0)
            {
                ScrollSpeed = back;
                SaveReleaseState();
            }
        }

        // A finger still holds the list, maybe past an end.
        if (TargetPosition == ReleasePosition && MouseManager.CurrentControl != null)
        {
            ScrollPosition = TargetPosition;
            return;
        }

        TargetPosition = ClampPos(TargetPosition);
        var way = TargetPosition - ReleasePosition;
        var left = way == 0 ? 0 : ShareLeft(Math.Abs(way), Clock.Game - ReleaseTime);
        ScrollPosition = TargetPosition - (left * way);
        if (left == 0)
            (ScrollSpeed, ReleaseTime) = (0, 0);
    }

    /// <summary>How much of a glide of some points is left after some seconds.</summary>
    private static double ShareLeft(double points, double seconds)
    {
        var evenFrom = Math.Log(points / EvenPoints) / GlideRate;
        var left = seconds <= evenFrom ? Math.Exp(-GlideRate * seconds) : EvenPoints / points * (1 - (GlideRate * (seconds - evenFrom)));
        return left <= Arrived ? 0 : left;
    }

    // A list that was told where to go before it had a size knows its end only now.
    private void MeetFirstSize()
    {
        if (_hasSize || InsetedSize <= 0)
            return;
        _hasSize = true;
        (ScrollPosition, TargetPosition) = (ClampPos(ScrollPosition), ClampPos(TargetPosition));
        SaveReleaseState();
    }

    private void Aim(double goal, bool animated)
    {
        _isThrown = false;
        if (!animated)
            ScrollPosition = goal;
        ScrollSpeed = (goal - ScrollPosition) * ScrollFriction;
    }

    // A finger that goes up or to the left brings what comes later.
    private double Along(Vector2 way) => (Dimension == Vertical ? way.Y : -way.X) / PixelScale;

    private bool IsAt(Control? row, float place) => row.IsAlive() && Math.Abs(place - row!.PixelPosition[Dimension]) < row.PixelSize[Dimension] / 2;
}
