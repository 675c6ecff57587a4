using Xunit;

namespace Ostrel.Tests;

public sealed class PanelTests : IDisposable
{
    private readonly Stage _stage = new(1280, 800, draw: false);
    private readonly SceneObject _root = BaseInterface.Create<BaseInterface>().SceneObject;

    public PanelTests() => _ = Orientation.Instance;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_side_panel_is_narrow_or_fills_the_window()
    {
        var panel = Add(AnchorRule.MAX_SIDE);
        panel.Open();
        _stage.Step(30);
        Assert.Equal((400, 640), (panel.PixelSize.X, Right(panel)));
        _stage.Resize(500, 900);
        _stage.Step(10);
        Assert.Equal((500, 250), (panel.PixelSize.X, Right(panel)));
        _stage.Resize(1280, 800);
        _stage.Step(10);
        panel.MaxPanelWidth = 0.25f;
        _stage.Step(2);
        Assert.Equal(320, panel.PixelSize.X);
        SafeZones.CustomInsets = () => new Insets(0, 30, 0, 0);
        SafeZones.CustomDesignInsetsFactor = null;
        _stage.Resize(1281, 800);
        _stage.Step(10);
        Assert.Equal(350.25f, panel.PixelSize.X);
    }

    [Fact]
    public void One_that_turns_round_goes_on_from_where_it_is()
    {
        var told = new List<string>();
        var panel = Add(AnchorRule.MIN_SIDE);
        panel.OnWillOpen += _ => told.Add("opens");
        panel.OnDidOpen += _ => told.Add("open");
        panel.OnWillClose += _ => told.Add("closes");
        panel.OnDidClose += _ => told.Add("closed");
        panel.Open();
        panel.Open();
        _stage.Step(9);
        var before = panel.BorderMin.X;
        Assert.InRange(before, -200, -100);
        panel.OnBackButtonPressed();
        _stage.Step();
        Assert.InRange(panel.BorderMin.X, before - 10, before);
        panel.Open();
        panel.SceneObject.Parent!.Get<Control>()!.Layout(null);
        Assert.InRange(panel.BorderMin.X, before - 10, before);

        _stage.StepUntil(() => panel.BorderMin.X == 0);
        Assert.Equal(["opens", "closes", "opens"], told);
        _stage.Step(2);
        Assert.True(panel.IsOpened);
        panel.Close();
        _stage.StepUntil(() => panel.BorderMin.X == -400);
        Assert.True(panel.SceneObject.Active);
        _stage.Step(2);
        Assert.False(panel.SceneObject.Active);
        Assert.Equal(["open", "closes", "closed"], told[3..]);
    }

    [Fact]
    public void A_full_panel_fades()
    {
        var panel = Add(AnchorRule.BOTH_SIDE);
        panel.Open();
        _stage.Step(8);
        Assert.InRange(panel.Alpha, 0.4f, 0.65f);
        _stage.Step(10);
        Assert.Equal((1, true, 1280), (panel.FinalAlpha, panel.ShouldSkipTouch, panel.PixelSize.X));
    }

    /// <summary>A 60 points wide part at the left only.</summary>
    [Theory]
    [InlineData(HorizontalAlignment.Center, 70, 70)]
    [InlineData(HorizontalAlignment.Left, 70, 0)]
    public void A_centred_title_stays_centred_beside_unequal_parts(HorizontalAlignment alignment, float left, float right)
    {
        var bar = new SceneObject("bar", _root).Add<NavigationBar>(b =>
        {
            (b.DesignSize, b.LeftSpace) = (new(400, 50), 10);
            b.LeftObject = new Template("back", root => root.Add<Control>(c => c.DesignSize = new(60, 40)));
            b.CenterObject = new Template("title", root => root.Add<SpriteText>(t => t.HorizontalAlignment = alignment));
        });
        _stage.Step();
        Assert.Equal((left, right, "title"), (bar.CenterControl!.BorderMin.X, bar.CenterControl.BorderMax.X, bar.CenterControl.SceneObject.Name));
        Assert.Equal(-170, bar.LeftControl!.PixelPosition.X);
    }

    /// <summary>At scale 2, a caption in a button that stands 10 beside the middle is drawn, and touched, 20 beside it.</summary>
    [Fact]
    public void A_scaling_panel_stretches_what_it_holds()
    {
        var panel = new SceneObject("panel", _root).Add<ScalingPanel>(p => (p.DesignSize, p.InitialSize) = (new(200, 0), new(100, 50)));
        var button = new SceneObject("button", panel.SceneObject).Add<Control>(c => (c.DesignSize, c.BorderMin) = (new(10, 10), new(20, 0)));
        var caption = new SceneObject("caption", button.SceneObject).Add<Control>(c => (c.DesignSize, c.MouseControl) = (new(4, 4), true));
        _stage.Step(2);
        Assert.Equal((2, 2), (panel.SceneObject.LocalScale.X, panel.SceneObject.LocalScale.Y));
        Assert.Equal(20, caption.SceneObject.Position.X);
        Assert.True(caption.HitTest(new(640 + 23, 400)));
        Assert.False(caption.HitTest(new(640 + 10, 400)));
        Assert.Equal(new(200, 100), panel.Size(true));
    }

    private Panel Add(AnchorRule side)
    {
        var panel = new SceneObject("panel", _root).Add<Panel>(p => p.Anchor = [side, AnchorRule.BOTH_SIDE]);
        panel.SceneObject.Active = false;
        _stage.Step();
        return panel;
    }

    private static float Right(Control control) => control.PixelPosition.X + (control.PixelSize.X / 2);
}
