namespace Ostrel;

/// <summary>How sharing ended.</summary>
public enum SharingResult { Success, UserCancelled, Error, Denied }
