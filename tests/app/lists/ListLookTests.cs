using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class ListLookTests
{
    [Fact]
    public void Rows_look_like_rows()
    {
        foreach (var (width, height) in ((int, int)[])[(1280, 800), (500, 900)])
        {
            using var lists = new ListStage(width, height, draw: true);
            lists.Pages.Show(0);
            lists.Stage.Step(20);
            lists.Save($"lists-{width}");
            foreach (var page in (int[])[1, 2, 3])
            {
                lists.Pages.Show(page);
                lists.Stage.Step(20);
                lists.Save($"page{page}-{width}");
            }
            Styles.Instance.FontSizeModifier = (_, points) => points * 5 / 4;
            lists.Pages.Show(0);
            lists.Pages.List.ResetContent();
            lists.Stage.Step(20);
            lists.Save($"lists-{width}-large");
            Styles.Instance.FontSizeModifier = null;
            Styles.Instance.CurrentModeTag = "night";
            lists.Stage.Step(20);
            lists.Save($"lists-{width}-night");
            Assert.Empty(lists.Stage.Failures);
        }
    }

    [Fact]
    public void Passes_have_room_in_any_width()
    {
        foreach (var (width, height) in ((int, int)[])[(1280, 800), (340, 700)])
        {
            using var lists = new ListStage(width, height, draw: true, utc: new(2026, 11, 24, 12, 0, 0, DateTimeKind.Utc));
            lists.Pages.Show(3);
            lists.Stage.Step(20);
            lists.Save($"passes-{width}");
            Assert.Equal(width < 400, lists.Pages.Passes.IsCompactMode);
        }
    }

    [Fact]
    public void Graphs_show_day_and_night()
    {
        foreach (var (width, height) in ((int, int)[])[(1280, 800), (500, 900)])
        {
            using var lists = new ListStage(width, height, draw: true);
            lists.Pages.Show(4);
            lists.Stage.Step(20);
            lists.Save($"graphs-{width}");
            Styles.Instance.CurrentModeTag = "night";
            lists.Stage.Step(20);
            lists.Save($"graphs-{width}-night");
            Assert.Empty(lists.Stage.Failures);
        }
    }

    [Fact]
    public void Curves_of_an_event_are_told_apart()
    {
        using var lists = new ListStage(draw: true);
        lists.Pages.Show(4);
        var (graph, objects) = (lists.Pages.Altitude, ServiceInitializer.Instance<IObjects>()!);
        SkyObject[] planets = [.. new[] { 2, 6, 31 }.Select(id => objects.SkyObject(SkyObjectType.Planet, id)!)];
        var start = lists.Now.Jd - 0.1;
        graph.GraphFactory.InitGraphProviders(planets, graph.TimeProvider!, new EventTimeItemInfoProvider(start, start + 0.3, false), null);
        graph.ChangeMode(GraphProviderType.Altitude);
        lists.Stage.Step(5);
        lists.Save("graph-event");
        Assert.Equal(3, graph.Graph.LineGridControl.SceneObject.Children.Count(child => child.Get<GraphLineMesh>() != null));
    }
}
