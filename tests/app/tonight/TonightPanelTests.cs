using Ostrel.NoctovaPro;
using Xunit;

namespace Ostrel.Tests;

public sealed class TonightPanelTests
{
    [Theory]
    [InlineData(1280, 800)]
    [InlineData(500, 900)]
    public void Looks(int width, int height)
    {
        Assert.SkipUnless(Environment.GetEnvironmentVariable("PICTURES") != null, "Nobody looks.");
        using var screen = new TonightScreen(width: width, height: height, draw: true);
        screen.Save($"tonight-{width}");
        screen.Panel.settingsControl.Animate(true, false, false);
        screen.Stage.Step(40);
        screen.Save($"tonight-{width}-sheet");
    }
}
