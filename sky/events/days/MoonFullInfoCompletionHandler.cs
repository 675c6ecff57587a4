namespace Ostrel.Sky.Calendar;

/// <param name="param">The day that was asked for, as it was given.</param>
public delegate void MoonFullInfoCompletionHandler(SkyParams param, MoonFullInfo moonInfo);
