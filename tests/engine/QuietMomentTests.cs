using Xunit;

namespace Ostrel.Tests;

public class QuietMomentTests
{
    [Fact]
    public void It_needs_a_still_picture_and_a_resting_hand()
    {
        using var stage = new Stage(64, 48);
        var camera = new SceneObject("Camera").Add<Camera>();
        Assert.False(Comes(seconds: 1));
        Assert.True(Comes(seconds: 4));
        Assert.False(Comes(seconds: 8, frame => camera.Background = new(frame / 480f, frame / 480f, frame / 480f)));
        Assert.False(Comes(seconds: 8, frame => stage.Point(frame % 64, 0)));

        bool Comes(int seconds, Action<int>? change = null)
        {
            var hasCome = false;
            for (var frame = 0; frame < seconds * 60; frame++)
            {
                change?.Invoke(frame);
                stage.Step();
                hasCome |= QuietMoment.IsNow();
            }

            return hasCome;
        }
    }
}
