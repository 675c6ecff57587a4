using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The calendar and the tables of cards in a window as narrow as a phone: no word and no figure ends in dots.</summary>
public sealed class NarrowWindowTests : IDisposable
{
    private readonly Stage _stage = new(420, 800) { IsBlind = true };

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Texts_are_whole_in_every_language()
    {
        // By then the station's elements are out of date, which takes a long sentence.
        WallClock.Utc = new(2027, 3, 10, 12, 0, 0, DateTimeKind.Utc);
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        _stage.Step(5);
        var navigation = ServiceInitializer.Require<NavigationManager>();
        var station = ServiceInitializer.Require<IObjects>().SkyObject(SkyObjectType.Satellite, 25544)!;
        var meeting = ServiceInitializer.Require<ICalendarDataProvider>().GetEvents(TimeUtils.GetNowJD(), 60, startDuringPeriod: true)
            .First(static e => e.Type == CalendarEventType.MoonCloseToPlanet);
        var faults = new List<string>();
        foreach (var language in Localization.SupportedLanguages)
        {
            Localization.activeLanguage = Font.Language = language;
            foreach (var state in new IPanelState[]
            {
                new CalendarPanelState("1", NavigationSource.Button),
                new EventInfoCardState(meeting, NavigationSource.Item) { TabName = "1" },
                new ObjectInfoCardState(station, NavigationSource.Item) { TabName = "1" },
            })
            {
                navigation.Open(state);
                _stage.Step();
                Assert.True(_stage.StepUntil(() => !navigation.IsTransitInProgress, 20));
                _stage.Step(20);
                var texts = new List<SpriteText>();
                ((Control)navigation.TopPanel!).SceneObject.All(texts, inactive: false);
                Assert.True(texts.Count > 10);
                faults.AddRange(texts.Where(static text => text.FinalAlpha > 0.01f && text.DisplayString.EndsWith("...", StringComparison.Ordinal))
                    .Select(text => $"{language} {state.GetType().Name}: {text.Text}"));
                navigation.BackToMainScreen();
                _stage.Step();
                Assert.True(_stage.StepUntil(() => !navigation.IsTransitInProgress, 20));
            }
        }

        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }
}
