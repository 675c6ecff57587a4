using System.Globalization;
using Ostrel.NoctovaPro.ObservingCondition;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What can be seen tonight, for others: how good the night is, some objects and some events.</summary>
public sealed class SharingVisibleTonight : SharingSkyCard
{
    /// <summary>Above a list.</summary>
    private const float Gap = 12;

    // From the template.
    public Control Figures { get; set; } = null!;
    public SharingRows ObjectsControl { get; set; } = null!;
    public SharingRows EventsControl { get; set; } = null!;
    public SpriteText EmptyText { get; set; } = null!;

    /// <summary>Most objects without events and with them, and most events.</summary>
    public int MaxObjectCount { get; set; }
    public int ShortMaxObjectCount { get; set; }
    public int MaxEventCount { get; set; }

    public override void SetState(IPanelState panelState, bool isPreview)
    {
        if (panelState is not SharingVisibleTonightState state)
            return;
        state.Params = Filled(state.Params);
        Begin(state, isPreview);
        SetTitle(state, Localize("SHARING_VISIBLE_TONIGHT_TITLE"));
        SetLocation(state.Params);
        var days = state.VisibleTonightParams is { TimeInterval: not VisibleTonightTimeInterval.OneDay } its ? its.TimeIntervalJd : 0;
        foreach (var style in (ReadOnlySpan<DateTimeFormatterStyle>)[DateTimeFormatterStyle.Long, DateTimeFormatterStyle.Medium, DateTimeFormatterStyle.Short])
        {
            SetTime(style, DateTimeFormatterStyle.None, state.Params, days);
            if (IsTimeWhole)
                break;
        }
        Glass.Show(DefaultBackground.RealTex);
        ShowFigures(state);
        ShowLists(state);
        BeReadyWith(ObjectsControl, EventsControl);
    }

    private void ShowFigures(SharingVisibleTonightState state)
    {
        List<(string Name, string Value)> shown = [];
        if (ServiceInitializer.Instance<IObservingConditionProvider>()?.StargazingCondition(state.Params)?.Index is { } index)
            shown.Add((Localize("SHARING_INDEX"), FormatUtils.FormatPercent(index / 100.0)));
        if (state.VisibleTonightParams is { Direction: VisibleTonightArea.Direction } asked)
            shown.Add((Localize("SHARING_AZIMUTH"), string.Create(CultureInfo.InvariantCulture, $"{(int)asked.DirectionVec.X}°")));
        ContentHeight = ObjectInfoUnitControl.AddRow(Figures, 0, shown);
    }

    private void ShowLists(SharingVisibleTonightState state)
    {
        var events = (state.Events ?? []).Take(MaxEventCount).ToArray();
        var most = events.Length > 0 ? ShortMaxObjectCount : MaxObjectCount;

        // A row less under a long title, and another one where both lists would reach up to the code.
        most -= (HasLongTitle ? 2 : 0) + (QR.SceneObject.Active && events.Length > 0 ? 2 : 0);

        // Some share their name, such as the two halves of the Double Cluster, and the card tells nothing else by which they differ.
        var names = ServiceInitializer.Instance<ISkyObjectsInfoProvider>();
        var objects = (state.Objects ?? []).DistinctBy(it => names?.GetTitle(it) ?? it.Name).Take(most).ToArray();
        if (objects.Length > 0)
            Add(ObjectsControl, objects, "SHARING_OBJECTS", static (row, it) => row.Show(it));
        if (events.Length > 0)
            Add(EventsControl, events, "SHARING_EVENTS", (row, it) => row.Show(it, state.Params), mostWide: MaxEventCount / 2);
        if (objects.Length + events.Length == 0)
            ShowMessage(EmptyText, state.WhyEmpty ?? Localize("SHARING_NOTHING_VISIBLE"));

        void Add<T>(SharingRows list, T[] items, string title, Action<SharingRow, T> fill, int? mostWide = null)
        {
            list.SceneObject.Active = true;
            ContentHeight += Gap;
            list.BorderMax = new(0, ContentHeight);
            list.Show(Localize(title), items, isWide: false, fill);
            if (mostWide is { } most)
                list.KeepTextsWhole(most);
            ContentHeight += list.DesignSize.Y;
        }
    }
}
