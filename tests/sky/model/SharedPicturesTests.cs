using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public class SharedPicturesTests
{
    private const string Largest = "Search/DSO/IC434";

    // So many that it has to make room for them.
    private static readonly string[] _others = ["Search/DSO/WitchHeadNebula", "Search/DSO/WhirlpoolGalaxy", "Search/DSO/VeilNebula"];

    /// <summary>What nobody wants any more rests and makes room for the next; one of them is wanted again in the same frame.</summary>
    [Fact]
    public void A_picture_that_is_still_wanted_comes_whole()
    {
        using var stage = new Stage(draw: false);
        foreach (var path in (string[])[Largest, .. _others])
        {
            Assert.NotNull(Resources.Load<Texture>(path));
            SharedPictures.Request(path, _ => false);
        }
        var taken = default(Texture);
        SharedPictures.Request(Largest, picture => (taken = picture) != null);
        stage.Step(3);

        // Of a picture that has ended there are no pixels.
        Assert.NotEmpty(taken!.Pixels().ToArray());
    }

    /// <summary>One row waits for it, and another has taken it at once and given it back.</summary>
    [Fact]
    public void A_picture_that_has_ended_while_it_was_read_comes_too()
    {
        using var stage = new Stage(draw: false);
        var (taken, isDone) = (default(Texture), false);
        SharedPictures.Request(Largest, picture =>
        {
            (taken, isDone) = (picture, true);
            return picture != null;
        });
        foreach (var path in (string[])[Largest, .. _others])
            Assert.True(SharedPictures.GiveBack(SharedPictures.Take(path)));
        Assert.Null(SharedPictures.TakeAtHand(Largest));
        Assert.True(stage.StepUntil(() => isDone));
        Assert.NotEmpty(taken!.Pixels().ToArray());
    }
}
