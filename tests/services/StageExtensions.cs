using System.Diagnostics;
using Xunit;

namespace Ostrel.Tests;

internal static class StageExtensions
{
    /// <summary>Frames until something holds that a server on this machine, or another thread, has to do first.</summary>
    public static void Until(this Stage stage, Func<bool> holds)
    {
        for (var watch = Stopwatch.StartNew(); !holds(); Thread.Sleep(1))
        {
            Assert.True(watch.Elapsed.TotalSeconds < 20, "It never came.");
            stage.Step();
        }
    }
}
