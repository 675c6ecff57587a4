namespace Ostrel.Sky;

/// <summary>An article was opened in the system's search.</summary>
public delegate void NewsOpenedEventHandler(string id);
