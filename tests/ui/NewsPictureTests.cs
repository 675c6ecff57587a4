/*
 * Checks two backgrounds of the news feed: the blurred copy behind an opened picture, by reading
 * back its pixels, and the three-part surface that grows from a row to a whole page. Both tests
 * build the control with its sprites by hand on a stage of 600 by 400, step it, and compare sizes,
 * alpha and visibility while the progress is moved.
 */
using Ostrel.Interface.NewsFeed;
using Xunit;

namespace Ostrel.Tests;

public sealed class NewsPictureTests : IDisposable
{
    private readonly Stage _stage = new(600, 400);
    private readonly SceneObject _root = BaseInterface.Create<BaseInterface>().SceneObject;

    public void Dispose() => _stage.Dispose();

    /// <summary>A white half beside a black one: where they met, the copy is grey.</summary>
    [Fact]
    public void A_blurred_copy_appears_behind_the_picture_as_the_view_opens()
    {
        var picture = new Texture(1200, 800, PixelFormat.Rgba8);
        // Every fourth byte is alpha and always 255. For the others i / 4 % 1200 is the column, so
        // columns below 600 are white and the rest black.
        for (var i = 0; i < picture.Pixels().Length; i++)
            picture.Pixels()[i] = (byte)(i % 4 == 3 || i / 4 % 1200 < 600 ? 255 : 0);
        picture.Upload();
        var view = _root.AddFilling<BlurredSequentialView>("view", it =>
        {
            it.BlurImageSprite = Add("blur");
            (it.Sprite1, it.Sprite2) = (Add("first"), Add("second"));

            Sprite Add(string name) => new SceneObject(name, it.SceneObject).Add<Sprite>();
        });
        view.ShowInFront(Resources.Load<Material>("Materials/SimpleColoredAlpha"), picture);
        _stage.Step(3);
        var copy = Assert.IsType<RenderTarget>(view.BlurImageSprite!.OptionalTexture);
        Assert.Equal((200, 133, false), (copy.Width, copy.Height, view.BlurImageSprite.SceneObject.Active));
        using var read = copy.Read(PixelFormat.Rgba8);
        // Row 60 of the copy, 200 pixels of 4 bytes. Columns 10 and 190 are far enough from the
        // seam to stay pure; column 100 lies on it and must be mixed.
        var row = read.Pixels().Slice(60 * 200 * 4, 200 * 4);
        Assert.Equal((255, 0), (row[10 * 4], row[190 * 4]));
        Assert.InRange(row[100 * 4], 60, 200);

        view.ModeProgress = 0.5f;
        _stage.Step(2);
        Assert.Equal((true, 0.5f), (view.BlurImageSprite.SceneObject.Active, view.BlurImageSprite.Alpha));
        // The view goes first, as it still shows the picture.
        view.SceneObject.Destroy();
        picture.Dispose();
    }

    [Fact]
    public void A_row_grows_into_a_page()
    {
        var surface = _root.AddFilling<DetailBackrounds>("surface", it =>
        {
            it.Top = Add<Sprite>("top");
            it.Mid = Add<Sprite9>("mid");
            it.Bot = Add<Sprite>("bot");
            it.Mid.DesignSize = new(0, 20);

            T Add<T>(string name) where T : SpriteBase, new() => new SceneObject(name, it.SceneObject).Add<T>(part => part.ShowIcon("round-8"));
        });
        _stage.Step(2);
        surface.SetFakeItemSpace(80);
        // The row's 80 points are the 60 of the top and the 20 of the middle, and the bottom gets
        // the remaining 400 - 80 = 320.
        Assert.Equal((60, 320), (surface.Top.DesignSize.Y, surface.Bot.DesignSize.Y));
        surface.SetOffset(0.5f);
        Assert.Equal((0.5f, true), (surface.Top.Alpha, surface.Mid.SceneObject.Active));
        surface.SetOffset(1);
        // Fully open, the top has taken over the 20 points of the middle part, which is hidden.
        Assert.Equal((80, false), (surface.Top.DesignSize.Y, surface.Mid.SceneObject.Active));
    }
}
