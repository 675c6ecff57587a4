using Ostrel.NoctovaPro.Notifications;
using static Ostrel.AstroConstants;

namespace Ostrel.NoctovaPro;

// Marks at moments: rises, highest points, sets, the begin and end of an event.
public abstract partial class GraphProviderBase
{
    private readonly List<EventTimeItem> _eventTimeItems = [];
    private readonly Queue<EventTimeItem> _eventTimeItemsPool = new();

    // The kind of each mark, and whether it has the colour of the moment shown.
    private readonly Dictionary<EventTimeItem, (NotificationType Type, bool? IsNear)> _marks = [];

    protected List<EventTimeItem> EventTimeItems => _eventTimeItems;
    protected Queue<EventTimeItem> EventTimeItemsPool => _eventTimeItemsPool;

    public virtual bool IsTimeNearProviderTime(EventTimeItem item) => Math.Abs(TimeProvider!.Jd - item.Jd) < Minute;

    public virtual void CreateEvents(Control parent, double centerJd, double fromJd, double toJd)
    {
        if (EventItemInfoProvider == null)
            return;
        var old = new List<(double Jd, bool IsShown, float Left, float Right)>(_eventTimeItems.Count);
        foreach (var mark in _eventTimeItems.ToArray())
        {
            old.Add((mark.Jd, mark.SceneObject.Active, mark.Label?.BorderMin.X ?? 0, mark.Label?.BorderMax.X ?? 0));
            mark.ReturnToPool(_eventTimeItems, _eventTimeItemsPool);
        }
        if (GetEventTimes(fromJd, toJd) is { } times)
            CreateEventItems(parent, centerJd, times, old);
        SetEventItemsParameters(false);
    }

    /// <summary>Touches no mark that keeps its colour: in the present this comes with every frame.</summary>
    public virtual void SetEventItemsParameters(bool wasClicked)
    {
        foreach (var mark in _eventTimeItems)
        {
            var (state, isNear) = (_marks[mark], IsTimeNearProviderTime(mark));
            if (state.IsNear != isNear)
            {
                mark.SetColorByTag(isNear ? EventItemSpecialColorTag : EventItemNormalColorTag);
                _marks[mark] = state with { IsNear = isNear };
            }
            if (wasClicked)
                TimeHrefClicked?.Invoke(mark);
        }
    }

    public virtual void UpdateEvents(Control parent, double centerJd)
    {
        foreach (var mark in _eventTimeItems)
            mark.BorderMin = mark.BorderMin with { X = Place(parent, mark.Jd, centerJd) };
    }

    /// <summary>One array for each pass or event.</summary>
    protected abstract List<(double Jd, NotificationType Type)[]>? GetEventTimes(double fromJd, double toJd);

    /// <param name="oldItems">The marks before them.</param>
    protected abstract void CreateEventItems(Control parent, double centerJd,
        List<(double Jd, NotificationType Type)[]> eventsTimes, List<(double Jd, bool IsShown, float Left, float Right)> oldItems);

    /// <summary>Points from the left edge of the layer, which moves with the time.</summary>
    protected float Place(Control parent, double jd, double centerJd)
    {
        var width = parent.Size(true).X;
        return (float)((width * 0.5f) + (width / TrajectoryPeriod * (jd - centerJd)) - parent.BorderMin.X);
    }

    /// <summary>Keeps the date of the mark that stood there: searches differ by less than a second.</summary>
    protected static double Same(double jd, List<(double Jd, bool IsShown, float Left, float Right)> oldItems)
    {
        foreach (var old in oldItems)
            if (old.Jd > 0 && Math.Abs(old.Jd - jd) <= Second)
                return old.Jd;
        return jd;
    }

    protected EventTimeItem? CreateAndAddEventTimeItem(Control parent, double centerJd, double jd, NotificationType type)
    {
        if (jd <= 0)
            return null;
        if (!_eventTimeItemsPool.TryDequeue(out var mark))
        {
            mark = Make<EventTimeItem>(EventItemTemplate, parent);
            mark.OpenHref += (it, _) => TimeHrefClicked?.Invoke(it);
            mark.PressHref += (it, _) => JdLongPressed?.Invoke(it.Jd, _marks[it].Type);
        }
        _marks[mark] = (type, null);
        (mark.Jd, mark.BorderMin) = (jd, new(Place(parent, jd, centerJd), 0));
        mark.DesignSize = mark.DesignSize with { Y = MarkHeight(parent, jd) };
        if (mark.Label is { } label)
        {
            label.Text = $"<a href=\"\">{FormatEventLabel(jd, Zone, false)}</a>";
            (label.BorderMin, label.BorderMax) = (label.BorderMin with { X = 0 }, label.BorderMax with { X = 0 });
            if (ServiceInitializer.Instance<MaterialsContainer>()?.TextAlphaMaterial is { } material)
                label.TextMaterial = material;
        }
        _eventTimeItems.Add(mark);
        FormatEventTimeItemLabel(mark, parent);
        return mark;
    }

    protected virtual string? FormatEventLabel(double jd, AstronomyTimeZoneInfo timeZone, bool onlyHour) => jd <= 0 ? null
        : onlyHour ? AstroDateFormatter.FormatHour(new(jd, timeZone)) : AstroDateFormatter.FormatTime(new(jd, timeZone), DateTimeFormatterStyle.Short);

    private void FormatEventTimeItemLabel(EventTimeItem mark, Control parent)
    {
        if (!IsHidingBorderText || mark.Label is not { } label)
            return;
        var (half, shift, width) = (label.RealTextWidth / 2, Math.Abs(parent.BorderMin.X), parent.Size(true).X);
        var isCut = mark.BorderMin.X - half - shift <= 0 || width <= mark.BorderMin.X + half + shift;
        label.Alpha = isCut ? 0 : 1;
        mark.ThinLineV?.Alpha = isCut ? 0 : 1;
    }

    /// <summary>From the upper edge down to the curve; through the whole graph for an event.</summary>
    private float MarkHeight(Control parent, double jd)
    {
        var height = parent.Size(true).Y;
        if (EventItemInfoProvider is not ObjectEventsTimeItemInfoProvider)
            return height - FullBottomTopOffsets.X;
        if (MainTrajectoryObject is not { } main)
        {
            Log.Error($"{GetType().Name}: MainTrajectoryObject is null!");
            return height;
        }
        return (float)((height * 0.5f) - ((FullBottomTopOffsets.X - FullBottomTopOffsets.Y) * 0.5f) - (main.ValueY(jd) / parent.PixelScale));
    }

    private void ReleaseMarks()
    {
        foreach (var mark in _marks.Keys)
            if (mark.IsAlive())
                mark.SceneObject.Destroy();
        _marks.Clear();
        _eventTimeItems.Clear();
        _eventTimeItemsPool.Clear();
    }
}
