/*
 * Switches the layers of a planet's body and checks which of them appear, vanish or are destroyed.
 * The constructor builds a body with two named layers on a running sky and notes each reported
 * change as a name with + or -. A test sets the mode, steps the stage so that the switch is
 * carried out, and then reads the notes or the body itself.
 */
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>How the layers of a body change places.</summary>
public sealed class SurfaceModeTests : IDisposable
{
    private readonly RunningSky _sky = new(2460652.3333333335);
    private readonly List<string> _done = [];
    private readonly BaseBody _body;

    public SurfaceModeTests()
    {
        // Plain layers stand in for all: they are always ready.
        PathManager.SurfacePath = _ => "Templates/Solar/Surface/PointSurface";
        _body = new SceneObject("Body").Add<PointBody>(body => body.SurfaceNames = ["Solid", "Clouds"]);
        _body.Init(_sky.Planet(5), _sky.Time, _sky.Viewer, new InfoState(), "Jupiter");
        // Set after Init, so only later changes are noted. The sign is read from the body at the
        // moment of the call.
        BaseBody.OnSurfaceChanged = (body, name) => _done.Add(name + (body.SurfaceEnabled(name) ? "+" : "-"));
    }

    public void Dispose() => _sky.Dispose();

    [Fact]
    public void Extra_layers_go_first_and_come_last()
    {
        _body.SurfaceMode = "AtlasMode";
        _sky.Stage.Step();
        Assert.Equal(["Solid+", "Clouds+", "Atlas+", "HD+"], _done);
        // Cleared so that the next comparison holds the second switch alone.
        _done.Clear();
        _body.SurfaceMode = "InteriorMode";
        _sky.Stage.Step();
        Assert.Equal(["Atlas-", "HD-", "Solid-", "Clouds-", "Interior+"], _done);
    }

    [Fact]
    public void A_switch_there_and_back_cancels_itself()
    {
        _body.SurfaceMode = "AtlasMode";
        _body.SurfaceMode = "BaseMode";
        _sky.Stage.Step();
        // No frame passes between the two modes, so Atlas is neither shown nor hidden here. Its
        // layer exists all the same, switched off.
        Assert.Equal(["Solid+", "Clouds+"], _done);
        Assert.Equal((true, false), (_body.HasSurface("Atlas"), _body.SurfaceEnabled("Atlas")));
    }

    [Fact]
    public void The_empty_mode_destroys_what_it_hides()
    {
        _body.SurfaceMode = "AtlasMode";
        _sky.Stage.Step();
        _body.SurfaceMode = "";
        _sky.Stage.Step();
        Assert.False(_body.HasSurface("Atlas"));
        Assert.True(_body.SurfaceEnabled("Solid"));
    }
}
