namespace Ostrel.NoctovaPro.Notifications;

// When two reminders are the same.
public partial class Notification
{
    private const double MaxDeltaDegrees = 1;
    private const double DegreesInOneHour = 15;
    private const double Metres = 5000;

    // Days between the moments; for the lead times the same number counts as minutes.
    private const double AstroDateMinute = 1 / 1440.0;

    public bool Equals(Notification? other)
    {
        if (!EqualityCheck(other, true))
            return false;
        if (ObjectKey != null || other!.ObjectKey != null)
            return ObjectKey == other!.ObjectKey;
        if (EventKey != null || other.EventKey != null)
            return EventKey == other.EventKey;
        return ConnectedEvent != null || other.ConnectedEvent != null ? Equals(ConnectedEvent, other.ConnectedEvent) : IsSameDirection(other);
    }

    /// <summary>The kind of moment doesn't count, nor does the event.</summary>
    public bool ApproximatelyEquals(Notification? other) => EqualityCheck(other, false)
        && (ObjectKey != null || other!.ObjectKey != null ? ObjectKey == other!.ObjectKey : IsSameDirection(other));

    public override bool Equals(object? obj) => Equals(obj as Notification);

    // Near ones are equal, so no finer number would be right.
    public override int GetHashCode() => 0;

    private static bool AnglesAreNear(double degrees1, double degrees2) =>
        Math.Abs(MathEx.CircleRemainder(degrees1 - degrees2 + 180, 360) - 180) < MaxDeltaDegrees;

    private static bool AreNear(Location? a, Location? b) =>
        a == b || (a is not null && b is not null && a.Distance(b) <= Metres && a.TimeZone == b.TimeZone);

    // By the moment: in the night in which summer time ends, half past one comes twice.
    private bool EqualityCheck(Notification? other, bool checkType) => other != null
        && Math.Abs(Param.Jd - other.Param.Jd) < AstroDateMinute && AreNear(Location, other.Location)
        && Math.Abs(AlertTime - other.AlertTime) < AstroDateMinute && (!checkType || Type == other.Type);

    private bool IsSameDirection(Notification other) =>
        AnglesAreNear(RaDec.X * DegreesInOneHour, other.RaDec.X * DegreesInOneHour) && AnglesAreNear(RaDec.Y, other.RaDec.Y);
}
