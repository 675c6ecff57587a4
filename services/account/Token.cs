namespace Ostrel.Service.Account;

/// <summary>What lets the program ask in the user's name.</summary>
/// <param name="ExpireJD">The Julian date of its end; 0 when nobody has said.</param>
public sealed record Token(string CurrentToken, string? RefreshToken, double ExpireJD)
{
    // Days between the beginnings of both counts.
    private const double JdOfOADate = 2415018.5;

    /// <summary>Only one that can be renewed ends.</summary>
    public bool IsExpired => ExpireJD != 0 && RefreshToken != null && NowJD > ExpireJD;

    public static double NowJD => WallClock.Utc.ToOADate() + JdOfOADate;

    /// <summary>Never tells the token, not even to a log.</summary>
    public override string ToString() => nameof(Token);
}
