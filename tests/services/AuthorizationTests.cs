/*
 * Tests the signing of addresses with a stopped clock.
 */
using Ostrel.Service.Media;
using Xunit;

namespace Ostrel.Tests;

public sealed class AuthorizationTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void An_address_is_signed_with_the_second_and_the_key()
    {
        // The token depends on the time, so the clock is fixed; the timestamp is in milliseconds.
        WallClock.Utc = DateTime.UnixEpoch.AddSeconds(1_800_000_000);
        Assert.Equal("https://example.org/feed?timestamp=1800000000000&token=8e1377532511e2528c7cd7307e451866",
            Authorization.AuthorizationURL("https://example.org/feed", "secret"));
        // Without a key there is no address at all, not an unsigned one.
        Assert.Null(Authorization.AuthorizationURL("https://example.org/feed", ""));
    }
}
