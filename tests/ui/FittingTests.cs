using System.Numerics;
using Xunit;
using static Ostrel.AnchorRule;

namespace Ostrel.Tests;

public sealed class FittingTests : IDisposable
{
    private readonly Stage _stage = new(800, 600, scale: 2, draw: false);
    private readonly SceneObject _root = BaseInterface.Create<BaseInterface>().SceneObject;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Content_keeps_away_from_the_edges_that_its_parent_reaches()
    {
        (SafeZones.CustomInsets, SafeZones.CustomDesignInsetsFactor) = (() => new Insets(0, 0, 88, 34), null);
        var parent = _root.AddFilling<Control>("parent");
        var zone = parent.SceneObject.AddFilling<SafeZoneControl>("zone", made => made.Automatic = true);
        _stage.Step();
        var scale = zone.PixelScale;
        Assert.Equal((new Vector2(0, 34 / scale), new Vector2(0, 88 / scale)), (zone.BorderMin, zone.BorderMax));

        parent.BorderMax = new(0, 1 / scale);
        _stage.Step();
        Assert.Equal((34 / scale, 0), (zone.BorderMin.Y, zone.BorderMax.Y));
        (zone.ForcedTopSafeZone, zone.ForcedBottomSafeZone) = (ForcedState.ForcedEnabled, ForcedState.ForcedDisabled);
        _stage.Step();
        Assert.Equal((0, 88 / scale), (zone.BorderMin.Y, zone.BorderMax.Y));
    }

    [Theory]
    [InlineData(100, null, new float[] { 33, 33, 34 })]
    [InlineData(300, new[] { 0.25f, 50, 0.5f }, new float[] { 75, 50, 175 })]
    [InlineData(300, new[] { 0.5f, 0.5f }, new float[] { 10, 10, 10 })]
    public void A_width_is_split_by_portions(float width, float[]? portions, float[] widths)
    {
        var row = new SceneObject("row", _root).Add<PortionsControl>(made => (made.DesignSize, made.Portions) = (new(width, 20), portions));
        var children = new[] { "a", "b", "c" }.Select(name =>
            new SceneObject(name, row.SceneObject).Add<Control>(child => child.DesignSize = new(10))).ToArray();
        _stage.Step();
        Assert.Equal(widths, children.Select(child => child.Size(true).X));
        if (portions?.Length != 2)
            Assert.Equal(row.PixelPosition.X + (row.PixelSize.X / 2), children[2].PixelPosition.X + (children[2].PixelSize.X / 2), 1e-3);

        // Shares that nobody gave follow the number of children.
        if (portions != null)
            return;
        children[2].SceneObject.Destroy();
        _stage.Step();
        Assert.Equal(width / 2, children[0].Size(true).X);
    }

    [Theory]
    [InlineData(ScaleMode.SCALE_FILL, 0, 0, 1, 200, 100)]
    [InlineData(ScaleMode.ASPECT_FILL, 0, 0.5, 2, 100, 100)]
    [InlineData(ScaleMode.ASPECT_FIT, 0, 0, 1, 100, 50)]
    [InlineData(ScaleMode.ASPECT_FILL_TO_FIT, 0, 0.5, 2, 100, 100)]
    [InlineData(ScaleMode.ASPECT_FILL_TO_FIT, 1, 0, 1, 100, 50)]
    [InlineData(ScaleMode.ASPECT_FILL_TO_FIT_CALINFO, 0, 0.6, 2.2, 100, 100)]
    [InlineData(ScaleMode.ASPECT_FILLPIXELPERF, 0, 0.5, 2, 100, 100)]
    [InlineData(ScaleMode.DEFAULT, 0, 7, 7, 14, 14)]
    public void A_picture_is_fitted_into_a_control(ScaleMode mode, float progress, float left, float textureWidth, float width, float height)
    {
        var sprite = new SceneObject("picture", _root).Add<Sprite>(made =>
        {
            made.Material = Resources.Load<Material>("Materials/Interface/picture");
            made.UvLeft = 7;
            made.UvWidth = 1;
            made.UvHeight = 1;
            made.UvSize = new(7);
            made.DesignSize = new(7);
        });
        ScalerHelper.Scale(mode, sprite, new(200, 100), new(100), progress, 2);
        Assert.Equal((left, textureWidth), (sprite.UvLeft, sprite.UvSize.X));
        Assert.Equal(new Vector2(width, height), sprite.DesignSize * 2);
        Assert.Equal([CENTER, CENTER], sprite.Anchor);
    }

    [Theory]
    [InlineData(157, 142)]
    [InlineData(158, 210)]
    [InlineData(320, 480)]
    [InlineData(768, 1024)]
    public void A_picture_that_loads_has_a_placeholder_of_its_size(float size, int side) =>
        Assert.Equal(side, Resources.Load<Texture>(ScalerHelper.DummyResourcePath(size))!.Width);
}
