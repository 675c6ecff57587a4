using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public class SharedPicturesTests
{
    /// <summary>What nobody wants any more rests and makes room for the next; one of them is wanted again in the same frame.</summary>
    [Fact]
    public void A_picture_that_is_still_wanted_comes_whole()
    {
        using var stage = new Stage(draw: false);
        const string Largest = "Search/DSO/IC434";
        var others = (string[])["Search/DSO/WitchHeadNebula", "Search/DSO/WhirlpoolGalaxy", "Search/DSO/VeilNebula"];
        foreach (var path in (string[])[Largest, .. others])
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
}
