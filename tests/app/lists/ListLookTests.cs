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
            lists.Pages.ShowTables(false);
            lists.Stage.Step(20);
            lists.Save($"lists-{width}");
            lists.Pages.ShowTables(true);
            lists.Stage.Step(20);
            lists.Save($"tables-{width}");
            Styles.Instance.FontSizeModifier = (_, points) => points * 5 / 4;
            lists.Pages.ShowTables(false);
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
}
