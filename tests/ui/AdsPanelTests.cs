using Xunit;

namespace Ostrel.Tests;

/// <summary>The countdown before an ad that covers the window.</summary>
public sealed class AdsPanelTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly AlertManager _manager;
    private readonly AdsPanel _panel;
    private int _closings;

    public AdsPanelTests()
    {
        Dispatcher.Instance!.Ensure();
        _ = Orientation.Instance;
        _manager = BaseInterface.Create<BaseInterface>().SceneObject.AddFilling<Control>("dialogs").SceneObject.Add<AlertManager>();
        _panel = Assert.IsType<AdsPanel>(_manager.LoadAlert("Templates/Interface/Alerts/AdsPanel"));
        _panel.DontShowAds = () => _closings++;
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_time_runs_out()
    {
        _panel.Open();
        Assert.Equal("Advertisement in 30 s", _panel.Text);
        _stage.Step(106, 0.25);
        Assert.Equal("Advertisement in 4 s", _panel.Text);
        _stage.Step(4, 0.25);
        Assert.Equal("Advertisement in 2 s", _panel.Text);

        // Without a controller there is nothing to show, and no way back.
        Press();
        _panel.OnBackButtonPressed();
        _stage.Step(8, 0.25);
        Assert.Equal((true, 0), (_panel.IsOpened, _closings));
        _stage.Step(6, 0.25);
        Assert.Equal((true, 1), (_panel.IsClosed, _closings));
    }

    [Fact]
    public void An_ad_that_never_comes_keeps_nobody()
    {
        _panel.InterstitialsController = new(static () => false);
        _panel.Open();
        _stage.Step(30);
        Press();
        Assert.Equal(("The advertisement is opening…", null), (_panel.Text, _panel.OkButton));
        _stage.Step(10, 0.25);
        Assert.True(_panel.IsOpened);
        _stage.Step(6, 0.25);
        Assert.Equal((true, 1), (_panel.IsClosed, _closings));
        _panel.Open();
        Assert.Equal(("Advertisement in 30 s", true), (_panel.Text, _panel.OkButton!.SceneObject.Active));
    }

    private void Press()
    {
        var middle = _panel.OkButton!.ScreenMiddle;
        _stage.Click(middle.X, middle.Y);
    }
}
