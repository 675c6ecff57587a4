using System.Diagnostics;

namespace Ostrel.Tests;

/// <summary>A message bus of this test's own, in place of the user's.</summary>
internal sealed class PrivateBus : IDisposable
{
    private const string Variable = "DBUS_SESSION_BUS_ADDRESS";

    // It starts no services by itself: what is installed here must not matter.
    private static string Rules => $"""
        <busconfig><type>session</type><listen>unix:dir={Folders.Persistent}</listen>
        <policy context="default"><allow send_destination="*" eavesdrop="true"/><allow eavesdrop="true"/><allow own="*"/></policy></busconfig>
        """;

    private readonly string? _before = Environment.GetEnvironmentVariable(Variable);
    private readonly Process _daemon;

    public PrivateBus()
    {
        var rules = Path.Combine(Folders.Persistent, "bus.conf");
        File.WriteAllText(rules, Rules);
        _daemon = Process.Start(new ProcessStartInfo("dbus-daemon", ["--config-file=" + rules, "--nofork", "--nopidfile", "--print-address"])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        Environment.SetEnvironmentVariable(Variable, _daemon.StandardOutput.ReadLine());
    }

    public void Dispose()
    {
        Environment.SetEnvironmentVariable(Variable, _before);
        Stop();
        _daemon.Dispose();
    }

    public void Stop()
    {
        _daemon.Kill();
        _daemon.WaitForExit();
    }
}
