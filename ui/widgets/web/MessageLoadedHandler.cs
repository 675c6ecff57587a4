namespace Ostrel;

/// <param name="id">Of the view that asks.</param>
/// <param name="message">The address of a page that is about to open, or what a page says by one of the program's own links.</param>
/// <returns>Whether it may open.</returns>
public delegate bool MessageLoadedHandler(string id, string message);
