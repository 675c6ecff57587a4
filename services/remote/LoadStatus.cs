namespace Ostrel;

/// <summary>How a large file ended. "Not modified" never happens.</summary>
public enum LoadStatus { Complete = 0, NotModified = 1, Interrupted = 2 }
