using System.Collections.Concurrent;
using System.Diagnostics.Tracing;
using System.Text.RegularExpressions;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.UI.Controls.LocationPanel;
using Ostrel.Service.NewsFeed;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Whoever has set no server is offered nothing and asked for nothing.</summary>
public sealed partial class QuietTests : IDisposable
{
    private readonly Stage _stage = new(1280, 800) { IsBlind = true };

    private static AlertManager Alerts => SceneObject.FindAny<AlertManager>()!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void After_a_week_and_twenty_starts_all_screens_close_in_silence()
    {
        var lastWeek = (int)(WallClock.Utc.Ticks / TimeSpan.TicksPerDay) - 7;
        PreferencesEx.SetInt("InstallDay", lastWeek);
        PreferencesEx.SetInt("LaunchesAfterInstall", 20);
        File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "RateState.json"), $$"""
            {"ruleType": "Update", "state": {"TimeAfterUpdate": {{lastWeek}}, "TimeAfterLastShow": {{lastWeek}}, "LaunchAfterUpdateCount": 20,
             "LaunchAfterLastShow": 20, "OpenContentCount": 50, "IsNewVersion": 0} }
            """);
        using var requests = new Requests();
        using var log = new LogLines();
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        _stage.Step(30);

        var now = (ServiceInitializer.Instance<ISkyCore>()!.SkyParamsProvider().Now, true);
        var jupiter = ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Planet, 5)!;
        var e = ServiceInitializer.Instance<Sky.Calendar.ICalendarDataProvider>()!.GetEvents().First(static it => it.Type.IsEclipse());
        var article = ServiceInitializer.Instance<INewsFeedProvider>()!.NewsFeedItems![0];
        foreach (var state in new IPanelState[]
        {
            new SearchPanelState(NavigationSource.Button),
            new VisibleTonightViewState(NavigationSource.Button, DirectionSelectionStatus.None, default, default, restoreTime: false),
            new CalendarPanelState(NavigationSource.Button),
            new ObjectInfoCardState(jupiter, now, NavigationSource.Sky),
            new EventInfoCardState(e, now, NavigationSource.Item),
            new ConnectedEventsViewState(new ObjectInfoProvider(jupiter), now, NavigationSource.Button),
            new ConnectedObjectsViewState(e, now, NavigationSource.Tag),
            new PassesViewState(jupiter, now, NavigationSource.Button),
            new LocationPickPanelState(NavigationSource.Menu),
            new NotificationsPanelState(NavigationSource.Menu),
            new NewsFeedState(NavigationSource.Menu, 0),
            new NewsInfoCardState(article, NavigationSource.Item, 0, false, false),
            new TutorialsState(NavigationSource.Menu, 0),
            new MainMenuState(NavigationSource.Button, 0),
        })
            OpenAndClose(state);

        Assert.Empty(requests.Seen);
        Assert.DoesNotContain(log.All, line => Offers().IsMatch(line) && !line.StartsWith("Info: Service ", StringComparison.Ordinal));
    }

    [GeneratedRegex(@"\bads?\b|\bAd[A-Z]|Interstitial|Rate|Newsletter|EmailSub|Market|AppI|OurApps|Promo")]
    private static partial Regex Offers();

    private void OpenAndClose(IPanelState state)
    {
        var navigation = ServiceInitializer.Instance<NavigationManager>()!;
        navigation.Open(state);
        Settle();
        Assert.NotNull(navigation.TopPanel);
        var pictures = new List<AppPicture>();
        navigation.TopPanel.RootControl.SceneObject.All(pictures, false);
        Assert.Empty(pictures);
        var texts = new List<SpriteText>();
        navigation.TopPanel.RootControl.SceneObject.All(texts, false);
        Assert.DoesNotContain(texts, static text => text.Text == "Newsletter");
        navigation.BackToMainScreen();
        Settle();
        Assert.False(Alerts.IsAlertOpened, $"{state.GetType().Name} leads to a question");

        void Settle()
        {
            _stage.Step(2);
            Assert.True(_stage.StepUntil(() => !navigation.IsTransitInProgress, 5));
            _stage.Step(5);
        }
    }

    /// <summary>All that the program asks of any server.</summary>
    private sealed class Requests : EventListener
    {
        public ConcurrentQueue<string> Seen { get; } = [];

        protected override void OnEventSourceCreated(EventSource eventSource)
        {
            if (eventSource.Name == "System.Net.Http")
                EnableEvents(eventSource, EventLevel.Informational);
        }

        protected override void OnEventWritten(EventWrittenEventArgs eventData)
        {
            if (eventData.EventName == "RequestStart")
                Seen.Enqueue(string.Join(' ', eventData.Payload ?? new([])));
        }
    }
}
