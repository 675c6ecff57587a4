using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Where the objects of an event stand at the card's moment: their altitudes as a graph, and their figures.</summary>
public sealed class EventFiguresTab : InfoCardTab
{
    private const int BeginItemCount = 2;

    // From the template.
    public Control PositionTextContainer { get; set; } = null!;
    public SpriteText PositionText { get; set; } = null!;
    public GraphContainer GraphContainer { get; set; } = null!;
    public InfoFiguresDataController FiguresController { get; set; } = null!;

    public EventTimeClickedHandler? JdLongPressed { get; set; }

    public void Init(SkyParams param, IEventInfoProvider eventInfoProvider, ITimeProvider timeProvider)
    {
        FiguresController.InitFigures(param, eventInfoProvider, timeProvider);
        NeedsReset = true;
    }

    public void InitGraph(IEventInfoProvider eventInfoProvider, SkyParams now)
    {
        PositionText.Text = Localization.Localize("INFO_TAB_ALTITUDE");
        GraphContainer.JdLongPressed = (jd, _) => JdLongPressed?.Invoke(eventInfoProvider.CurrentEvent, new(jd, now));
        GraphContainer.Init(eventInfoProvider);
        GraphContainer.ChangeMode(GraphProviderType.Altitude);
        NeedsReset = true;
    }

    public override int ItemCount(int section) => FiguresController.FiguresCount + BeginItemCount;

    public override Control? CreateItem(int section, int index) => index switch
    {
        0 => PositionTextContainer,
        1 => GraphContainer,
        _ => FiguresController.GetFigure(index - BeginItemCount),
    };

    public override float GetItemSpace(int section, int index) => index switch
    {
        0 => PositionText.DesignSize.Y + PositionText.BorderMin.Y + PositionText.BorderMax.Y,
        1 => GraphContainer.Height(Size(true).X),
        _ => FiguresController.GetHeight(index - BeginItemCount, Size(true).X),
    };

    protected override void OnCreate()
    {
        base.OnCreate();
        FiguresController.RowsChanged = () => NeedsReset = true;
    }
}
