using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Where the objects of an event stand at the card's moment: their altitudes as a graph, and their figures.</summary>
public sealed class EventFiguresTab : InfoCardTab
{
    private const int BeginItemCount = 2;

    // From the template.
    public Control _positionTextContainer { get; set; } = null!;
    public SpriteText _positionText { get; set; } = null!;
    public GraphContainer _graphContainer { get; set; } = null!;
    public InfoFiguresDataController _figuresController { get; set; } = null!;

    public EventTimeClickedHandler? JdLongPressed { get; set; }

    public void Init(SkyParams param, IEventInfoProvider eventInfoProvider, ITimeProvider timeProvider)
    {
        _figuresController.InitFigures(param, eventInfoProvider, timeProvider);
        _resetContent = true;
    }

    public void InitGraph(IEventInfoProvider eventInfoProvider, SkyParams now)
    {
        _positionText.Text = Localization.Localize("INFO_TAB_ALTITUDE");
        _graphContainer.JdLongPressed = (jd, _) => JdLongPressed?.Invoke(eventInfoProvider.CurrentEvent, new(jd, now));
        _graphContainer.Init(eventInfoProvider);
        _graphContainer.ChangeMode(GraphProviderType.Altitude);
        _resetContent = true;
    }

    public override int ItemCount(int section) => _figuresController.FiguresCount + BeginItemCount;

    public override Control? CreateItem(int section, int index) => index switch
    {
        0 => _positionTextContainer,
        1 => _graphContainer,
        _ => _figuresController.GetFigure(index - BeginItemCount),
    };

    public override float GetItemSpace(int section, int index) => index switch
    {
        0 => _positionText.DesignSize.Y + _positionText.BorderMin.Y + _positionText.BorderMax.Y,
        1 => _graphContainer.Height(Size(true).X),
        _ => _figuresController.GetHeight(index - BeginItemCount, Size(true).X),
    };

    protected override void OnCreate()
    {
        base.OnCreate();
        _figuresController.RowsChanged = () => _resetContent = true;
    }
}
