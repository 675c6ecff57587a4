/*
 * Drives InternetChecker with a connection test of its own and simulated frames, counting
 * questions and reports.
 */
using Ostrel.Network;
using Xunit;

namespace Ostrel.Tests;

public sealed class InternetCheckerTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_network_is_found_when_it_comes_then_each_minute_and_after_a_pause()
    {
        var (isConnected, asked, found) = (false, 0, 0);
        InternetChecker.IsConnected = () =>
        {
            asked++;
            return isConnected;
        };
        InternetChecker.Instance!.InternetAvailableAction += () => found++;
        // Three questions without a report show that a failed test is repeated quietly.
        _stage.Until(() => asked == 3);
        Assert.Equal(0, found);
        isConnected = true;
        _stage.Until(() => found == 1);

        // 236 frames of a quarter second make 59 seconds, too few for a second report; six more
        // reach 60.5.
        _stage.Step(4 * 59, 0.25);
        Assert.Equal(1, found);
        _stage.Step(6, 0.25);
        _stage.Until(() => found == 2);
        _stage.Pause(true);
        _stage.Pause(false);
        _stage.Until(() => found == 3);
    }
}
