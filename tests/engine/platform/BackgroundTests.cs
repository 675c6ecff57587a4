using System.Diagnostics;
using Xunit;

namespace Ostrel.Tests;

public sealed class BackgroundTests
{
    /// <summary>A shell plays the program that waits, and tells each of its starts.</summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 1)]
    [InlineData(135, 10)]
    public void Only_after_a_crash_it_starts_anew(int code, int starts)
    {
        const string Shell = "/bin/sh";
        string[] command = ["-c", "sleep() { :; }; " + Background.Keeper, Shell, "-c", $"echo; exit {code}"];
        using var keeper = Process.Start(new ProcessStartInfo(Shell, command) { RedirectStandardOutput = true })!;
        Assert.Equal(starts, keeper.StandardOutput.ReadToEnd().Length);
    }
}
