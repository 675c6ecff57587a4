/*
 * Turns one answer of Platform.Position into one place or one error for each start. Start raises
 * the waiting flag and asks; Take accepts the answer and stops. Init must come first, since it
 * subscribes Take, and Dispose undoes that.
 */
using static Ostrel.AndroidPermissions;

namespace Ostrel;

/// <summary>Asks the machine, which answers once and at once.</summary>
public sealed class DesktopLocationService : BaseLocationService, IDisposable
{
    private bool _isWaiting;

    public override bool IsLocationServiceAllowed => HasPermissions(LOCATION_FINE);
    public override bool IsLocationServiceEnabledByUser => IsLocationServiceAllowed;

    public override void Init() => Platform.Position.Answered += Take;

    public void Dispose()
    {
        Platform.Position.Answered -= Take;
        OnPermissionResult -= AnswerPermission;
    }

    public override bool RequestLocation(bool userRequest)
    {
        if (userRequest)
            RequestPermission();
        // True because AnswerPermission carries the request on; it asks again with false, which
        // brings up no second question.
        return userRequest;
    }

    public override void RequestPermission()
    {
        // Removing first keeps a single subscription when permission is requested twice.
        OnPermissionResult -= AnswerPermission;
        OnPermissionResult += AnswerPermission;
        RequestPermissions(LOCATION_FINE, RequestCode.LOCATION_FINE);
    }

    public override void Start()
    {
        // Set before the request, as Take would drop an answer that came within the call.
        _isWaiting = true;
        Platform.Position.Request();
        base.Start();
    }

    public override void Stop()
    {
        _isWaiting = false;
        base.Stop();
    }

    public override bool Update() => !_isWaiting;

    private void AnswerPermission(RequestCode code, Result result)
    {
        if (code != RequestCode.LOCATION_FINE)
            return;
        OnPermissionResult -= AnswerPermission;
        if (result == Result.Denied)
            Error(LocationError.PermissionDenied);
        else if (result == Result.Granted)
            LocationManager.Instance?.RequestLocation(userRequest: false);
    }

    private void Take(PositionFix? fix)
    {
        // Drops an answer that comes after Stop.
        if (!_isWaiting)
            return;
        // A null fix makes the setter report UnableToDetermine; the service stops either way.
        CurrentLocation = fix is null ? null : new Location(fix.Latitude, fix.Longitude, fix.Altitude, Location.Type.GPS);
        Stop();
    }
}
