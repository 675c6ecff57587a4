using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The German name of a meeting takes two lines in half of a narrow window, and one in a wide one: each list gives it the room.</summary>
public sealed class RowHeightTests
{
    [Fact]
    public void A_row_has_room_for_a_name_of_two_lines()
    {
        using var search = new SearchStage(800, 600, draw: true, before: static () => Localization.ActiveLanguage = "de");
        search.Open();
        SearchStage.Search.EditText!.Text = "mond jupiter";
        search.Stage.Step(20);
        Assert.Contains(96, Heights(SearchStage.List));

        // Rows change their places there when they are made: their heights go with them.
        var jupiter = new ObjectInfoProvider(ServiceInitializer.Require<IObjects>().SkyObject(SkyObjectType.Planet, CalendarEventObject.Jupiter.Number)!);
        SearchStage.Navigation.Open(new ConnectedEventsViewState(jupiter, (Now, true), NavigationSource.Item));
        search.Wait();
        var (list, seen) = (((ConnectedEventsView)SearchStage.Navigation.TopPanel!).EventList, new HashSet<int>());
        for (var i = 0; i < 6; i++)
        {
            list.ScrollToPos(i * 300, animated: false, discrete: false);
            search.Stage.Step(2);
            seen.UnionWith(Heights(list));
        }
        Assert.Equal([80, 96], seen.Order());
        Assert.Equal(list.Height, list.TotalSpace, 1.0);

        search.Stage.Resize(1500, 700);
        search.Stage.Step(5);
        Assert.Equal([80], Heights(list).Distinct());

        // The card has room for its rows as well, and for what stands below them.
        search.Stage.Resize(800, 600);
        SearchStage.Navigation.Open(new ObjectInfoCardState(jupiter.CurrentObject, NavigationSource.Item) { TabName = "2" });
        search.Wait();
        var card = SceneObject.FindAny<InfoEventListContainer>()!.EventList;
        Assert.True(search.Stage.StepUntil(() => Heights(card).Contains(96) && card.Size(inPoints: true).Y == card.Height, 5));
    }

    private static SkyParams Now => ServiceInitializer.Require<ISkyCore>().SkyParamsProvider().Now;

    /// <summary>Of the events in view. Each is as high as its lines need, and the next one stands right below it.</summary>
    private static List<int> Heights(ListControl list)
    {
        var rows = list.VisibleItems.Where(static row => row.Value is EventCell).OrderBy(static row => row.Key)
            .Select(static row => (row.Key, Row: (EventCell)row.Value!)).ToList();
        foreach (var (_, row) in rows)
            Assert.Equal(row.TextsControl!.NameText.DisplayString.Contains('\n', StringComparison.Ordinal) ? 96 : 80, row.DesignSize.Y);
        for (var i = 1; i < rows.Count; i++)
            if (rows[i].Key.Index == rows[i - 1].Key.Index + 1)
                Assert.Equal(rows[i - 1].Row.BorderMax.Y + rows[i - 1].Row.DesignSize.Y, rows[i].Row.BorderMax.Y, 0.01f);
        return rows.ConvertAll(static row => (int)row.Row.DesignSize.Y);
    }
}
