using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>An event and when it happens, on a card.</summary>
public sealed class EventInfoUnit : Control
{
    // From the template.
    public SpriteText nameText { get; set; } = null!;
    public SpriteText timeText { get; set; } = null!;

    public void Show(CalendarEvent e, DataFormatter formatter, SkyParams now)
    {
        nameText.Text = formatter.FormatEventFullName(e);
        var isDayOnly = e.Type is >= CalendarEventType.Elongation and <= CalendarEventType.MeteorShowerPeak;
        timeText.Text = TimePhraseFactory.EventCardSharingPhrase(new(e.StartDate, e.EndDate - e.StartDate), now, isDayOnly, "");
    }
}
