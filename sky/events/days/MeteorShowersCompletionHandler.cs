namespace Ostrel.Sky.Calendar;

/// <param name="param">The day that was asked for, as it was given.</param>
public delegate void MeteorShowersCompletionHandler(SkyParams param, IReadOnlyList<SortedEvent> events);
