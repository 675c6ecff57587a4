/*
 * Checks when an ad may cover the window, with a fake network that counts what the program asks of
 * it. The network is registered and the remote settings are written before the program starts. The
 * tests then open, minimize and close screens and compare the numbers of loads and shows. The fake
 * answers at once, except that an ad it shows stays open until the test calls Close.
 */
using Ostrel.NoctovaPro;
using Ostrel.Service.Ads;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Ads that cover the window, from a network of our own, in the whole program.</summary>
public sealed class InterstitialScreenTests : IDisposable
{
    private readonly Stage _stage = new(1280, 800) { IsBlind = true };
    private readonly Network _network = new();

    public InterstitialScreenTests()
    {
        File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "remote_config.json"), """
            {"ads_delay": {"variants": [{"variant_value": 60}]},
             "ads_config_json": {"variants": [{"variant_value": [{"adID": "sky_home", "adUnits": [{"type": "GOOGLE", "value": "unit"}]}]}]} }
            """);
        // The program has to find this network when it starts, so it is registered before any
        // scene is loaded.
        ServiceInitializer.RegisterInstance<IAdNetwork>(_network);
    }

    private static NavigationManager Navigation => ServiceInitializer.Instance<NavigationManager>()!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void One_comes_when_the_sky_is_back_and_then_there_is_a_pause()
    {
        UsualStart.Load();
        Wait();
        // The ad is loaded ahead, before there is an occasion to show it.
        Assert.Equal((1, 0), (_network.Loads, _network.Shows));

        // Whoever puts a strip away was in the sky already.
        Navigation.Open(new CalendarPanelState(NavigationSource.Button));
        Settle();
        Navigation.MinimizeTopPanel();
        Settle();
        Navigation.Back();
        Settle();
        // One entry left in the stack is the sky itself. Closing the strip has brought nothing new
        // into view, so no ad is due.
        Assert.Equal((1, 0), (Navigation.OpenedStack.Count, _network.Shows));
        CloseMenu();
        Assert.Equal(1, _network.Shows);
        // Ends the first ad. A second one is loaded after it, but the two closings that follow
        // fall within the pause of 60 and show nothing.
        _network.Close!();
        CloseMenu();
        CloseMenu();
        Assert.Equal((2, 1), (_network.Loads, _network.Shows));
    }

    [Fact]
    public void None_comes_when_a_strip_makes_room_for_the_next_screen()
    {
        UsualStart.Load();
        Wait();
        Navigation.Open(new MainMenuState(NavigationSource.Button, 0));
        Settle();
        Navigation.MinimizeTopPanel();
        Settle();
        Navigation.Open(new SettingsMenuState(NavigationSource.Button, 0));
        Settle();
        // The settings have taken the place of the menu, so the stack is the sky and one screen.
        // The strip's going must not pass for a return to the sky.
        Assert.Equal((2, 0), (Navigation.OpenedStack.Count, _network.Shows));
    }

    /// <summary>Not even consent is asked for.</summary>
    [Fact]
    public void A_newcomer_sees_none()
    {
        // Starts at the first scene instead of with UsualStart, so that the program meets a new
        // user.
        Scenes.Load("Boot");
        Wait();
        ServiceInitializer.Instance<ISkyCore>()!.LocationProvider.CurrentLocation = new(52.52, 13.41, 40);
        Navigation.BackToMainScreen();
        Settle();
        // More closings than the other test needs for its first ad.
        for (var i = 0; i < 3; i++)
            CloseMenu();
        Assert.Equal((false, 0), (_network.HasBegun, _network.Loads));
    }

    private void Wait()
    {
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        _stage.Step(30);
    }

    private void CloseMenu()
    {
        Navigation.Open(new MainMenuState(NavigationSource.Button, 0));
        Settle();
        Navigation.Back();
        Settle();
    }

    private void Settle() => _stage.ComeToRest(2, 2);

    private sealed class Network : IAdNetwork
    {
        public bool HasBegun { get; private set; }
        public int Loads { get; private set; }
        public int Shows { get; private set; }
        public Action? Close { get; private set; }

        public void Begin(Action<bool> answer)
        {
            HasBegun = true;
            answer(true);
        }

        public void Load(string adUnit, Action<string?> answer)
        {
            Loads++;
            answer(null);
        }

        public void Show(string adUnit, Action opened, Action closed)
        {
            Shows++;
            // Kept for the test to call, which decides how long the ad stays open.
            Close = closed;
            opened();
        }

        public void Forget(string adUnit) { }
    }
}
