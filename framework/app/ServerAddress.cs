namespace Ostrel;

/// <summary>Which servers the program speaks with: any by https, and by plain http those on this machine.</summary>
public static class ServerAddress
{
    // Signs that stand in an address as it is sent. What is made of them goes out unchanged: the platform would write some anew.
    private static readonly System.Buffers.SearchValues<char> _sent =
        System.Buffers.SearchValues.Create("!$%&'()*+,-./0123456789:;=?@ABCDEFGHIJKLMNOPQRSTUVWXYZ[]_abcdefghijklmnopqrstuvwxyz~");

    /// <summary>Null for whatever else a text may be, a path of this machine too.</summary>
    public static Uri? Parse(string? address)
    {
        // Without a path the platform has to add one.
        var isSentAsItIs = address?.IndexOf('/', Math.Min(address.Length, "https://".Length)) > 0 && address.AsSpan().IndexOfAnyExcept(_sent) < 0;
        return Uri.TryCreate(address, new UriCreationOptions { DangerousDisablePathAndQueryCanonicalization = isSentAsItIs }, out var uri)
            && IsAllowed(uri) ? uri : null;
    }

    public static bool IsAllowed(Uri uri) => uri.IsAbsoluteUri && (uri.Scheme == Uri.UriSchemeHttps || (uri.Scheme == Uri.UriSchemeHttp && uri.IsLoopback));
}
