using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
using Xunit;
using static Ostrel.AnchorRule;

namespace Ostrel.Tests;

public sealed class ColumnTests : IDisposable
{
    private readonly Stage _stage = new(800, 400, draw: false);
    private readonly SceneObject _root = BaseInterface.Create<BaseInterface>().SceneObject;

    public void Dispose() => _stage.Dispose();

    /// <summary>A notch at the left takes 44 of 800 points: the line between the columns stays in the window's middle.</summary>
    [Fact]
    public void Parts_change_between_one_column_and_two()
    {
        _ = Orientation.Instance;
        SafeZones.CustomInsets = () => new(Device.IsPortrait ? 0 : 44, 0, 0, 0);
        SafeZones.CustomDesignInsetsFactor = () => new(1, 1, 1, 1);
        var zone = _root.AddFilling<SafeZoneControl>("zone", its => its.LeftSafeZoneEnabled = true);
        var (header, picture, text, free) = (Part("header", 50), Part("picture", 100), Part("text", 0), Part("free", 30));
        var layout = zone.SceneObject.AddFilling<DynamicLayoutControl>("layout", its =>
        {
            its.VerticalControls = [header, picture, text];
            (its.NavigationHorizontalControls, its.ContentHorizontalControls) = ([header, text], [picture, free]);
            its.NavigationPlace = FLBPlace.Right;
        });
        _stage.Step(3);
        Assert.Equal(("0 0", "-356 100", "-400 50"), (Place(header), Place(free), Place(text, 400)));
        Assert.Equal(400, header.PixelSize.X, 1);
        Assert.Equal(356, picture.PixelSize.X, 1);

        _stage.Resize(400, 800);
        _stage.Step(20);
        Assert.Equal((true, true, true, false), (header.IsRunning, picture.IsRunning, text.IsRunning, free.IsRunning));
        Assert.Equal((0, 50, 150), (header.BorderMax.Y, picture.BorderMax.Y, text.BorderMax.Y));
        Assert.Equal(400, picture.PixelSize.X, 1);

        _stage.Resize(800, 400);
        _stage.Step(20);
        layout.SwapHorizontalParts(FLBPlace.Left);
        _stage.Step(3);
        Assert.True(header.PixelPosition.X < 0 && picture.PixelPosition.X > 0 && free.IsRunning);
        Assert.Equal(0, picture.PixelPosition.X - (picture.PixelSize.X / 2), 1);
    }

    [Fact]
    public void A_long_name_moves_the_comment_and_is_cut()
    {
        var header = TemplateParts.Create<InfoCardHeader>("Templates/Cards/Header", _root,
            its => (its.Anchor, its.DesignSize) = ([CENTER, CENTER], new(420, 104)))!;
        _stage.Step(2);
        foreach (var (title, comment, top, below) in new[]
        {
            ("Mars", "Planet", 18f, 54f), ("Large Magellanic Cloud", "", 8, 78), ("Mars", "", 18, 54),
        })
        {
            header.Init(title, comment, "", (true, false, false));
            _stage.Step(2);
            Assert.Equal((top, below, comment), (header.TitleText!.BorderMax.Y, header.CommentText!.BorderMax.Y, header.CommentText.Text));
        }

        Assert.Equal(("InfoCardIconOnColor", "InfoCardIconOffColor"), (header.EyeIcon!.ColorTag, header.TelescopeIcon!.ColorTag));
    }

    private static string Place(Control control, float from = 0) => $"{control.PixelPosition.X - (control.PixelSize.X / 2) - from:0} {control.BorderMax.Y:0}";

    private Control Part(string name, float height) =>
        new SceneObject(name, _root).Add<Control>(part => (part.Anchor, part.DesignSize) = ([BOTH_SIDE, height > 0 ? MAX_SIDE : BOTH_SIDE], new(0, height)));
}
