using System.Globalization;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The whole program at Greenwich, with tonight's list open.</summary>
internal sealed class TonightScreen : IDisposable
{
    public static readonly Location Greenwich = new(2648000, "Greenwich", null, "Europe/London", "GB", 51.48, 0, 50);

    public TonightScreen(string utc = "2026-12-23 12:00", int width = 1280, int height = 800, bool draw = false, Location? place = null)
    {
        Stage = new(width, height, draw: draw) { SkipsPictures = true };
        WallClock.Utc = DateTime.Parse(utc, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal);
        Scenes.Load("Boot");
        Assert.True(Stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        Stage.Step(5);
        ServiceInitializer.Instance<ISkyCore>()!.LocationProvider.CurrentLocation = place ?? Greenwich;
        Open();
    }

    public Stage Stage { get; }
    public VisibleTonightView Panel => (VisibleTonightView)Navigation.TopPanel!;
    public NavigationManager Navigation => ServiceInitializer.Instance<NavigationManager>()!;

    public void Open()
    {
        var sky = ServiceInitializer.Instance<ISkyCore>()!;
        Navigation.Open(new VisibleTonightViewState((sky.SkyParamsProvider().Now, true), NavigationSource.Button, DirectionSelectionStatus.None, default, default));
        Settle();
    }

    /// <summary>Until the panel stands and has its answer.</summary>
    public void Settle()
    {
        Stage.Step(2);
        Assert.True(Stage.StepUntil(() => !Navigation.IsTransitInProgress && (Navigation.TopPanel is not VisibleTonightView it || !it.tickDisk.IsRunning), 20));
        Stage.Step(20);
    }

    public void Click(Control control)
    {
        var at = control.ScreenMiddle;
        Stage.Click(at.X, at.Y);
        Stage.Step();
    }

    /// <summary>Keeps the picture where the variable PICTURES says, for people to look at.</summary>
    public void Save(string name)
    {
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, name + ".png"), Stage.Picture().Encode(PictureFormat.Png));
    }

    public void Dispose() => Stage.Dispose();
}
