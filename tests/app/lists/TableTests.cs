using Ostrel.NoctovaPro;
using Xunit;

namespace Ostrel.Tests;

public sealed class TableTests
{
    private static readonly int[] _widths = [1280, 1100, 905, 700, 500, 340];

    /// <summary>Mars and Jupiter, of which one lacks its distance.</summary>
    [Fact]
    public void Columns_line_up_at_every_width()
    {
        using var lists = new ListStage();
        lists.Pages.Show(2);
        foreach (var width in _widths)
        {
            lists.Stage.Resize(width, 900);
            lists.Stage.Step(5);
            var rows = lists.Pages.Columns.SceneObject.Children.Select(child => child.Get<InfoFigureItem>()).OfType<InfoFigureItem>().ToList();
            Assert.Equal(4, rows.Count);
            var cells = rows.ConvertAll(row =>
                row.SceneObject.Children.Select(child => child.Get<SpriteText>()).OfType<SpriteText>().Where(text => text != row.KeyText).ToArray());
            Assert.Equal(["Mars", "Jupiter", "−1.4", "−2.6", "0.64 au", "", "3,390 km", "69,911 km"], cells.SelectMany(row => row.Select(cell => cell.Text)));
            for (var column = 0; column < 2; column++)
                Assert.Single(cells.Select(row => MathF.Round(row[column].PixelPosition.X - (row[column].PixelSize.X / 2))).Distinct());
            Assert.Single(cells.Skip(1).SelectMany(row => row).Where(cell => cell.Text.Length > 0).Select(cell => cell.RealCharacterSize).Distinct());
            Assert.All(cells.SelectMany(row => row), cell => Assert.True(cell.RealTextWidth <= cell.DesignSize.X + 0.5f, $"{cell.Text} at {width}"));
            var grounds = rows.ConvertAll(row => row.SceneObject.Children.Select(child => child.Get<Sprite9>()).OfType<Sprite9>().Single());
            Assert.Equal([true, false, true, false], grounds.Select(ground => ground.ColorTag == grounds[0].ColorTag));
            Assert.Single(grounds.Select(ground => (ground.PixelPosition.X, ground.PixelSize.X)).Distinct());
        }
    }

    /// <summary>Right ascensions of two planets in a narrow window.</summary>
    [Fact]
    public void Long_values_shrink_beside_each_other_and_long_names_wrap()
    {
        using var lists = new ListStage(500, 900);
        lists.Pages.Show(2);
        lists.Pages.Columns.Init([new(["RA"], ["10h 44min 41,37s"], "Mars"), new(["RA"], ["9h 55min 51,83s"], "Jupiter")]);
        var row = lists.Pages.Columns.SceneObject.Children.Select(child => child.Get<InfoFigureItem>()).OfType<InfoFigureItem>().Last();
        lists.Pages.Columns.GetHeight(lists.Pages.Columns.PixelSize.X);
        lists.Stage.Step(3);
        Assert.All(row.SceneObject.Children.Select(child => child.Get<SpriteText>()).OfType<SpriteText>().Where(text => text != row.KeyText),
            value => Assert.Equal(value.Text, value.DisplayString));
        row.SetTexts("The right ascension of a body", false, "1", "2");
        row.GetHeight(460);
        Assert.Equal("The right ascension of a body", row.KeyText.DisplayString.Replace('\n', ' '));
    }

    [Fact]
    public void A_tables_width_is_shared_by_its_columns()
    {
        using var lists = new ListStage();
        var row = Resources.Load<Template>("Templates/Rows/FigureRow")!.Create(lists.Pages.Columns.SceneObject).Get<InfoFigureItem>()!;
        row.KeyText.BorderMin = default;
        row.SetTexts("", false, "a", "b");
        (row.FirstColumnWidth, row.Indent) = (100, 10);
        Assert.Equal(85, row.ColumnWidth(301));
    }

    [Fact]
    public void Tags_flow_with_the_width()
    {
        using var lists = new ListStage();
        lists.Pages.Show(2);
        var (tags, counts) = (lists.Pages.Tags, new List<int>());
        foreach (var width in _widths)
        {
            lists.Stage.Resize(width, 900);
            lists.Stage.Step(5);
            var all = tags.SceneObject.Children.Where(child => child.Active).Select(child => child.Get<Button>()).OfType<Button>().ToList();
            var places = all.ConvertAll(tag =>
                (Left: tag.BorderMin.X, Right: tag.BorderMin.X + tag.DesignSize.X, Top: tag.BorderMax.Y, Bottom: tag.BorderMax.Y + tag.DesignSize.Y));
            Assert.All(places, place => Assert.True(place.Left >= 0 && place.Right <= tags.PixelSize.X / tags.PixelScale && place.Bottom <= tags.MaxHeight));
            Assert.DoesNotContain(places, one => places.Any(other => one != other
                && one.Left < other.Right && other.Left < one.Right && one.Top < other.Bottom && other.Top < one.Bottom));

            // The one for more stands behind all others, and only if some are left over.
            var last = all.OrderBy(tag => tag.BorderMax.Y).ThenBy(tag => tag.BorderMin.X).Last();
            var hasMore = all.Any(tag => tag.SceneObject.Name == tags.MoreItemText);
            counts.Add(all.Count - (hasMore ? 1 : 0));
            Assert.Equal((counts[^1] < 30, counts[^1] < 30), (hasMore, last.SceneObject.Name == tags.MoreItemText));
        }
        Assert.True(counts[0] > counts[^1]);

        // With room for all of them there is nothing more.
        (tags.MaxHeight, tags.SceneObject.Find(tags.MoreItemText)!.Active) = (2000, true);
        tags.ForceLayout();
        Assert.Equal(30, tags.SceneObject.Children.Count(child => child.Active));
        Assert.False(tags.SceneObject.Find(tags.MoreItemText)!.Active);
    }
}
