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
    public double scrollPosition { get; protected set; }

    /// <summary>Points a second; a glide keeps the speed with which it began.</summary>
    public double scrollSpeed { get; protected set; }

    public double targetPosition { get; protected set; }

    /// <summary>A speed of v runs out after v / friction points.</summary>
    public double scrollFriction { get; set; } = 2;

    /// <summary>All motion ends at the edge of a row.</summary>
    public bool discreteMagnet { get; set; } = true;

    protected double releasePosition { get; set; }

    /// <summary>0 at rest.</summary>
    protected double releaseTime { get; set; }

    public override bool IsScrollable => true;
    public override bool HasVerticalRespond => Dimension == Vertical;
    public override bool HasHorizontalRespond => Dimension == Horizontal;
    public override bool ScrollsByKeys => IsScrollable && Dimension == Vertical;
    public bool IsGliding => Math.Abs(scrollPosition - targetPosition) > 1;

    /// <summary>A touch stops what a hand has thrown. After the wheel, and after keys, it is meant for the row.</summary>
    public override bool ScrollMousePriority => _isThrown && IsGliding;

    private double MaxScroll => Math.Max(0, totalSpace - InsetedSize);

    public double ClampPos(double pos) => Math.Clamp(pos, 0, MaxScroll);

    public override void OnDisableImplOstrel() => StopScrolling();

    /// <summary>An unfinished glide starts again from here.</summary>
    public void StopScrolling()
    {
        (scrollSpeed, _isThrown) = (0, false);
        scrollPosition = ClampPos(scrollPosition);
        SaveReleaseState();
    }

    public void SaveReleaseState() => (releasePosition, releaseTime) = (scrollPosition, Clock.Game);

    /// <param name="discrete">Ends at the edge of a row.</param>
    public void ScrollToPos(double newPos, bool animated, bool discrete)
    {
        if (totalSpace == 0)
            CalculateOffsets();
        newPos = ClampPos(newPos);
        Aim(newPos, animated);
        targetPosition = TargetPos(discrete);
        if (discrete)
            scrollSpeed = (targetPosition - scrollPosition) * scrollFriction;
        SaveReleaseState();
    }

    public void ScrollBySpace(double space, bool discrete) => ScrollToPos(scrollPosition + space, true, discrete);

    public override void ScrollByKeys(float points) => ScrollBySpace(points, discrete: false);

    /// <summary>Stands at once where the glide would have come to rest.</summary>
    public void EndGlide()
    {
        if (IsGliding)
            Jump(targetPosition);
    }

    /// <summary>Before the frame is over, with all rows that are in view there.</summary>
    public void Jump(double newPos)
    {
        ScrollToPos(newPos, animated: false, discrete: false);
        var seconds = secondsForRows;
        secondsForRows = double.PositiveInfinity;
        Layout(parent);
        secondsForRows = seconds;
    }

    /// <summary>Brings an item to the leading edge, below its header.</summary>
    public void ScrollToItem(int section, int index, bool animated)
    {
        if (totalSpace == 0)
            CalculateOffsets();
        var goal = index >= 0 && Has((section, index)) ? ClampPos(itemOffsets[section][index] - headerSpaces[section]) : 0;
        Aim(goal, animated);
        targetPosition = goal;
        SaveReleaseState();
    }

    public override void OnMove(Vector2 pos, Vector2 deltaPos)
    {
        if (!CanScrollContent)
        {
            (targetPosition, scrollPosition) = (0, 0);
            return;
        }

        var way = Along(deltaPos);
        var beyond = Math.Max(-scrollPosition, scrollPosition - MaxScroll);
        if (beyond > 0)
            way *= InsetedSize > 0 ? Math.Max(0, 0.5 - (beyond / InsetedSize)) : 0.5;
        if (way != 0 && Clock.Delta != 0)
            scrollSpeed = way / Clock.Delta;
        scrollPosition += way;
        targetPosition = scrollPosition;
        SaveReleaseState();
    }

    public override void OnSlide(Vector2 pos, Vector2 deltaPos, float deltaTime)
    {
        if (!CanScrollContent)
            return;
        var way = Along(deltaPos);
        if (way != 0 && deltaTime != 0)
            scrollSpeed = way / deltaTime;
        else if (Clock.Game - releaseTime > RestSeconds)
            scrollSpeed = 0;
        targetPosition = TargetPos(discreteMagnet);
        (scrollSpeed, _isThrown) = ((targetPosition - scrollPosition) * scrollFriction, true);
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
        var isOnItsWay = releaseTime > 0 && targetPosition == _wheelTarget && Math.Sign(targetPosition - scrollPosition) == Math.Sign(way);
        _wheelAim = ClampPos((isOnItsWay ? _wheelAim : scrollPosition) + way + (way * NotchThrows / scrollFriction));
        scrollPosition = ClampPos(scrollPosition + way);
        scrollSpeed = (_wheelAim - scrollPosition) * scrollFriction;
        (targetPosition, _isThrown) = (_wheelTarget = TargetPos(discreteMagnet), false);
        SaveReleaseState();
    }

    public override void OnClick(Vector2 pos)
    {
        if ((ScrollMousePriority && Math.Abs(scrollSpeed) > StopSpeed) || scrollPosition < -ClickLimit || scrollPosition > MaxScroll + ClickLimit)
        {
            StopScrolling();
            return;
        }

        var place = FromScreen(pos)[Dimension];
        foreach (var (section, header) in visibleHeaders)
        {
            if (!IsAt(header, place))
                continue;
            OnHeaderClick(section);
            return;
        }

        foreach (var (row, item) in visibleItems)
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
    protected virtual IReadOnlyList<double> listOffsets()
    {
        var now = (Fits: !CanScrollContent, Floats: floatingHeader);
        if (_snapPoints.Count > 0 && _snapPointsFor == now)
            return _snapPoints;
        _snapPointsFor = now;
        _snapPoints.Clear();
        for (var s = 0; s < headerOffsets.Count; s++)
        {
            // An item rests below its header where that stays in view, so a header's space comes after its items.
            var covered = now.Floats ? headerSpaces[s] : 0;
            if (!now.Floats)
                _snapPoints.Add(headerOffsets[s]);
            if (!now.Fits)
                foreach (var offset in itemOffsets[s])
                    _snapPoints.Add(offset - covered);
            if (now.Floats)
                _snapPoints.Add((s + 1 < headerOffsets.Count ? headerOffsets[s + 1] : totalSpace) - covered);
        }

        return _snapPoints;
    }

    /// <summary>Where the present speed takes the list.</summary>
    protected virtual double TargetPos(bool discrete)
    {
        if (totalSpace == 0 || listOffsets() is not { Count: > 0 } points)
            return 0;
        var end = scrollPosition + (scrollSpeed / scrollFriction);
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
        if (totalSpace == 0 || _laidOutScale != PixelScale)
            return;
        if (!CanScrollContent)
        {
            (scrollPosition, scrollSpeed) = (0, 0);
            SaveReleaseState();
            return;
        }

        if (MouseManager.ScrolledControl == this)
            return;
        if (releaseTime > 0)
            Glide();
        if (releaseTime > 0 || ClampPos(scrollPosition) == scrollPosition)
            return;
        (scrollPosition, scrollSpeed) = (ClampPos(scrollPosition), 0);
    }

    private void Glide()
    {
        if (ClampPos(scrollPosition) != scrollPosition)
        {
            var back = (ClampPos(scrollPosition) - scrollPosition) * scrollFriction;
            if (back < 0 != scrollSpeed < 0)
            {
                scrollSpeed = back;
                SaveReleaseState();
            }
        }

        // A finger still holds the list, maybe past an end.
        if (targetPosition == releasePosition && MouseManager.CurrentControl != null)
        {
            scrollPosition = targetPosition;
            return;
        }

        targetPosition = ClampPos(targetPosition);
        var way = targetPosition - releasePosition;
        var left = way == 0 ? 0 : ShareLeft(Math.Abs(way), Clock.Game - releaseTime);
        scrollPosition = targetPosition - (left * way);
        if (left == 0)
            (scrollSpeed, releaseTime) = (0, 0);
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
        (scrollPosition, targetPosition) = (ClampPos(scrollPosition), ClampPos(targetPosition));
        SaveReleaseState();
    }

    private void Aim(double goal, bool animated)
    {
        _isThrown = false;
        if (!animated)
            scrollPosition = goal;
        scrollSpeed = (goal - scrollPosition) * scrollFriction;
    }

    // A finger that goes up or to the left brings what comes later.
    private double Along(Vector2 way) => (Dimension == Vertical ? way.Y : -way.X) / PixelScale;

    private bool IsAt(Control? row, float place) => row.IsAlive() && Math.Abs(place - row!.position[Dimension]) < row.size[Dimension] / 2;
}
