using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Panels of lists in the running program.</summary>
public sealed class OpenedListTests : IDisposable
{
    // Small, unless somebody wants to look at it: panels take a picture of what is behind them.
    private readonly Stage _stage =
        Environment.GetEnvironmentVariable("PICTURES") != null ? new() { SkipsPictures = true } : new(800, 600) { SkipsPictures = true };
    private readonly NavigationManager _navigation;

    public OpenedListTests()
    {
        WallClock.Utc = new DateTime(2026, 11, 24, 12, 0, 0, DateTimeKind.Utc);
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        _stage.Step(5);
        _navigation = ServiceInitializer.Instance<NavigationManager>()!;
    }

    private static ISkyCore Sky => ServiceInitializer.Instance<ISkyCore>()!;
    private static IObjects Objects => ServiceInitializer.Instance<IObjects>()!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_time_of_a_row_shows_the_sky_at_that_minute()
    {
        var orion = Objects.SkyObjects<Constellation>(SkyObjectType.Constellation).First(one => one.Name is "Ori" or "Orion");
        Open(new ConnectedObjectsViewState(orion, (Sky.SkyParamsProvider().Now, true), NavigationSource.Item));
        Save("opened-connected");
        var view = Assert.IsType<ConnectedObjectsView>(_navigation.TopPanel);
        var row = view.ObjectsList!.VisibleItems.Values.OfType<ObjectCell>().First();
        var link = row.TextsControl!.DatePhraseText.SceneObject.Children.Select(child => child.Get<HrefButton>()).OfType<HrefButton>().First();
        var at = ListStage.Middle(link);
        _stage.Click(at.X, at.Y);
        Settle();
        _stage.Step(30);
        Save("opened-minimized");
        Assert.True(_navigation.TopPanel!.IsMinimized);
        Assert.NotNull(ServiceInitializer.Instance<ISelector>()!.Selection);
        Assert.False(Sky.TimeProvider.Now);
    }

    [Fact]
    public void Passes_open_over_the_sky()
    {
        var station = Objects.SkyObject(SkyObjectType.Satellite, 25544)!;
        Open(new PassesViewState(station, (Sky.SkyParamsProvider().Now, true), NavigationSource.Item));
        Save("opened-passes");
        Assert.IsType<PassesView>(_navigation.TopPanel);
    }

    [Fact]
    public void Passes_left_open_over_midnight_are_of_today()
    {
        WallClock.Utc = new DateTime(2026, 11, 24, 23, 59, 30, DateTimeKind.Utc);
        Sky.LocationProvider.CurrentLocation = new(51.48, 0, 50, "Europe/London", Location.Type.User);
        _stage.Step(5);
        Open(new PassesViewState(Objects.SkyObject(SkyObjectType.Satellite, 25544)!, (Sky.SkyParamsProvider().Now, true), NavigationSource.Item));
        var view = Assert.IsType<PassesView>(_navigation.TopPanel);
        view.SelectTab(true);
        _stage.Step(3);
        Assert.Equal("Tomorrow", First());
        WallClock.Utc = WallClock.Utc.AddMinutes(1);
        _stage.Step(5);
        Assert.Equal("Today", First());

        string First() => view.PassesList!.VisibleItems.OrderBy(row => row.Key).Select(row => row.Value).OfType<PassesInfoItem>().First().DateText.Text;
    }

    /// <summary>To look for a rise in every frame would take the frames away.</summary>
    [Fact]
    public void A_list_without_passes_waits_for_the_next_day()
    {
        const int Canopus = 30438;
        var state = new PassesViewState(Objects.SkyObject(SkyObjectType.Star, Canopus)!, (Sky.SkyParamsProvider().Now, true), NavigationSource.Item);
        Open(state);
        var filled = state.CalculatedParam;
        WallClock.Utc = WallClock.Utc.AddMinutes(1);
        _stage.Step(5);
        Assert.Equal((0, filled), (((PassesView)_navigation.TopPanel!).PassesList!.ItemCount(0), state.CalculatedParam));
        WallClock.Utc = WallClock.Utc.AddDays(1);
        _stage.Step(5);
        Assert.NotEqual(filled, state.CalculatedParam);
    }

    private void Open(IPanelState state)
    {
        _navigation.Open(state);
        Settle();
    }

    private void Settle() => _stage.ComeToRest(1, 10);

    private void Save(string name)
    {
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, name + ".png"), _stage.Picture().Encode(PictureFormat.Png));
    }
}
