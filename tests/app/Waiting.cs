using Ostrel.NoctovaPro;
using Xunit;

namespace Ostrel.Tests;

internal static class Waiting
{
    /// <summary>Until the screen stands that was asked for.</summary>
    /// <param name="before">Frames in which the way to it begins.</param>
    /// <param name="after">Frames for what comes along with it.</param>
    public static void ComeToRest(this Stage stage, int before, int after)
    {
        stage.Step(before);
        Assert.True(stage.StepUntil(static () => !ServiceInitializer.Require<NavigationManager>().IsTransitInProgress), "The screens never come to rest.");
        stage.Step(after);
    }
}
