using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <param name="param">Of the first day.</param>
public delegate void TavoroEventsReceivedCompletionHandler(SkyParams param, CalendarEvent[] events);

/// <summary>Answers what can be seen in a night, or in several.</summary>
public interface IVisibleTonightDataProvider
{
    /// <summary>Objects that are listed beside the usual ones, with their rank.</summary>
    IReadOnlyList<(CalendarEventObject Object, int Priority)>? AdditionalObjects { get; set; }

    /// <summary>How many of them at most.</summary>
    int AdditionalObjectsLimit { get; set; }

    /// <summary>A night of the last request couldn't be worked out, so that its answer says nothing.</summary>
    bool HasFailed { get; }

    /// <summary>In a night of the last request more of the chosen kinds is up than is listed: the best known.</summary>
    bool IsShortened { get; }

    /// <summary>Always answers, on the main thread: with nothing for a night that can't be worked out. What is known comes before it returns.</summary>
    /// <param name="param">The local midnight before the first night.</param>
    void RequestEvents(SkyParams param, VisibleTonightParams tonightParams, TavoroEventsReceivedCompletionHandler? completion);
}
