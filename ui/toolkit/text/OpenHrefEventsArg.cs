namespace Ostrel;

/// <param name="Href">Where the link leads.</param>
public sealed record OpenHrefEventsArg(string Href);
