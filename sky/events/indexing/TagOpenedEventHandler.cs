namespace Ostrel.Sky;

/// <summary>A screen was opened in the system's search, by its name in links.</summary>
public delegate void TagOpenedEventHandler(string tag);
