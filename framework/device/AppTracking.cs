namespace Ostrel;

/// <summary>Whether the user lets advertisers follow him. Nobody asks him here, so it is never determined.</summary>
public static class AppTracking
{
    public enum AuthorizationStatus { NotDetermined, Restricted, Denied, Authorized }

    public static AuthorizationStatus Status => AuthorizationStatus.NotDetermined;
    public static bool IsAvailable => false;

    /// <summary>The answer comes in a later frame.</summary>
    public static void RequestStatus(Action<AuthorizationStatus>? completion) => Dispatcher.Add(() => completion?.Invoke(Status));
}
