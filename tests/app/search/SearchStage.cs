using Ostrel.NoctovaPro;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The whole program over Greenwich, with all that can be found, unless a test needs none of it.</summary>
internal sealed class SearchStage : IDisposable
{
    public static readonly DateTime NewYear = new(2027, 1, 1, 12, 0, 0, DateTimeKind.Utc);

    public SearchStage(int width = 1280, int height = 800, bool draw = false, Action? before = null, bool isFilled = true)
    {
        Stage = new(width, height, draw: draw) { IsBlind = true };
        WallClock.Utc = NewYear;
        before?.Invoke();
        UsualStart.Load();
        Assert.True(Stage.StepUntil(() => Scenes.Loaded.Count == 2 && ServiceInitializer.Instance<NxProSearchProvider>() != null, 20));
        if (isFilled)
            Settle();
        else
            Stage.Step(2);
    }

    public Stage Stage { get; }
    public NxProSearchProvider Provider => ServiceInitializer.Instance<NxProSearchProvider>()!;
    public static NavigationManager Navigation => ServiceInitializer.Instance<NavigationManager>()!;
    public static SearchTabControl Search => ((SearchPanel)Navigation.TopPanel!).SearchTabMain!;
    public static NxProSearchList List => Search.SearchList!;

    /// <summary>Waits until everything can be found.</summary>
    public void Settle()
    {
        Provider.CreateInitialSearchItems();
        for (var end = Environment.TickCount64 + Stage.Patience.TotalMilliseconds; !Provider.IsComplete; Thread.Sleep(5))
        {
            Assert.True(Environment.TickCount64 < end);
            Stage.Step();
            Provider.UpdateIndex();
        }
        Stage.Step(2);
    }

    /// <summary>Rows as people read them: names of objects, kinds and days of events.</summary>
    public List<string> Find(string text)
    {
        var (result, texts) = (new List<SearchItem>(), new Dictionary<SearchItem, SearchItem.SearchText>());
        Provider.FilterItems(text, ref result, ref texts);
        return result.ConvertAll(Name);
    }

    /// <summary>What stands on the screen for a text, from above: the finds, or else what may have been meant.</summary>
    public List<SearchItem> Shown(string text)
    {
        var tab = Provider.ResultsTab;
        tab.SearchText = text;
        return [.. tab.Items.Where(static item => item is ObjectSearchItem or EventSearchItem or NewsSearchItem)];
    }

    public string Name(SearchItem item)
    {
        if (item is not EventSearchItem { CalendarEvent: var e })
            return item.DisplayName ?? item.Name!;
        var day = new AstroDate(e.StartDate, AstronomyTimeZoneInfo.Utc);
        return $"{Provider.DataFormatter.FormatEventTypeName(e, false)} {day.Year}-{day.Month:00}-{day.Day:00}";
    }

    public void Open(SearchPanelState? state = null)
    {
        Navigation.Open(state ?? new SearchPanelState(NavigationSource.Button));
        Wait();
    }

    public void Wait()
    {
        Stage.Step();
        Assert.True(Stage.StepUntil(() => !Navigation.IsTransitInProgress, 7));
        Stage.Step(3);
    }

    public void Dispose() => Stage.Dispose();
}
