using System.Globalization;

namespace Ostrel.Service.Media;

/// <summary>Signs addresses of services that only answer who knows a shared key.</summary>
/// <remarks>A signed address opens the service to anybody for a while: it never goes into a log or an event.</remarks>
public static class Authorization
{
    /// <returns>Null without a key.</returns>
    public static string? AuthorizationURL(string url, string? authKey)
    {
        if (string.IsNullOrEmpty(authKey))
            return null;

        // Milliseconds, of whole seconds.
        var timestamp = (TimeUtils.ConvertToUnixTimestamp(WallClock.Utc) * 1000).ToString(CultureInfo.InvariantCulture);
        return $"{url}?timestamp={timestamp}&token={Cryptography.MD5Hash(timestamp + authKey)}";
    }
}
