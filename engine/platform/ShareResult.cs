namespace Ostrel;

/// <summary>How sharing ended.</summary>
public enum ShareResult { Done, Error }
