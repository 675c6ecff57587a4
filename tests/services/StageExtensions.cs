using Xunit;

namespace Ostrel.Tests;

internal static class StageExtensions
{
    /// <summary>Frames until something holds that a server on this machine, or another thread, has to do first.</summary>
    public static void Until(this Stage stage, Func<bool> holds) => Assert.True(stage.StepUntil(holds, 20), "It never came.");
}
