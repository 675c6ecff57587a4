using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>A month with the events of one object or article, from the month on in which it was opened.</summary>
public sealed class ConnectedEventsGridController : BaseGridController
{
    private readonly ConnectedEventsGridProvider _cellProvider = new();
    private SkyParams _minDate;

    protected override SkyParams MinDate => _minDate;
    protected override IGridCellProvider CellProvider => _cellProvider;

    public void Init(CalendarGridSettingsProvider settings, IMonthState state, CalendarEvent[] events, SkyParams minDate)
    {
        _minDate = minDate;
        _cellProvider.Init(events);
        Init(settings, state);
    }
}
