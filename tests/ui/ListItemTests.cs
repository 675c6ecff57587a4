/*
 * Checks list rows made from templates or by hand: the height they ask for, where their texts
 * stand, their separators and detail marks, a list nested in a row, and the row that fetches more.
 * Add makes a ListItem inside a parent 200 wide, and a test then sets texts, asks for heights and
 * lets frames pass before it measures. Top and Bottom give the edges for comparing places.
 */
using Xunit;

namespace Ostrel.Tests;

public sealed class ListItemTests : IDisposable
{
    private readonly Stage _stage = new(800, 600, draw: false);
    private readonly SceneObject _root = BaseInterface.Create<BaseInterface>().SceneObject;

    public void Dispose() => _stage.Dispose();

    /// <summary>Texts of any length and script stand below each other, inside the row, also when the system's are larger.</summary>
    [Theory]
    [InlineData("Sternbild", "Aufgang", "Der Große Wagen steht im Frühling fast im Zenit und weist den Weg zum Polarstern.", 1)]
    [InlineData("惑星は恒星の間をさまよい、黄道に沿って毎晩少しずつ動いていきます。", "夜空", "", 1.25f)]
    [InlineData("Созвездие", "Планеты движутся вдоль эклиптики среди неподвижных звёзд ночь за ночью", "Луна", 1.25f)]
    [InlineData("La Lune", "", "", 1)]
    [InlineData("Constellation", "Rises", "The Plough stands almost overhead in spring and shows the way to the Pole Star.", 1.25f)]
    [InlineData("Constelación", "Salida", "El Carro está casi en el cenit en primavera y señala el camino a la Estrella Polar.", 1)]
    [InlineData("Costellazione", "Sorge", "In primavera il Grande Carro è quasi allo zenit e indica la Stella Polare.", 1.25f)]
    [InlineData("별자리", "뜨는 시각", "북두칠성은 봄에 거의 머리 위에 있으며 북극성으로 가는 길을 알려 줍니다.", 1)]
    [InlineData("Sterrenbeeld", "Opkomst", "De Grote Beer staat in de lente bijna in het zenit en wijst de weg naar de Poolster.", 1.25f)]
    [InlineData("星座", "升起", "北斗七星在春天几乎位于天顶,指引着通往北极星的路。", 1)]
    [InlineData("星座", "升起", "北斗七星在春天幾乎位於天頂,指引著通往北極星的路。", 1.25f)]
    [InlineData("Constelação", "Nascer", "Na primavera a Ursa Maior está quase no zênite e mostra o caminho para a Estrela Polar.", 1)]
    public void A_row_grows_with_its_texts(string title, string comment, string description, float textScale)
    {
        // Both are set before the row is made, so that its texts are built with the larger scale.
        Accessibility.SystemMultiplier = () => textScale;
        Styles.Instance.FontSizeModifier = FontSizeAccessibility.Modifier;
        var row = Add(row =>
        {
            row.SpaceBeforeTitle = 8;
            row.SpaceAfterTitle = 8;
            row.SpaceAfterComment = 6;
            row.SpaceBeforeDescription = 4;
            row.SpaceAfterDescription = 4;
        });
        (row.Title, row.Comment, row.Description) = (title, comment, description);
        row.Right = new SceneObject("more").Add<Control>(c => c.DesignSize = new(20, 20));
        // Asked before any frame has laid the row out; the same height must come out as PixelSize
        // afterwards.
        var asked = row.GetHeight();
        _stage.Step(2);

        var (first, second, third) = (row.TitleText!, row.CommentText!, row.DescriptionText!);
        // 16 is the space before and after the title, 8 each. A comment adds its height and the 6
        // after it, and without one both fall away.
        var cell = 16 + first.RealTextHeight + (row.HasComment ? second.RealTextHeight + 6 : 0);
        Assert.Equal(cell, row.CellContainer!.DesignSize.Y, 0.01);
        // The description lies below the cell and adds its 4 before and 4 after, or nothing when
        // it is empty.
        Assert.Equal(cell + (row.HasDescription ? third.RealTextHeight + 8 : 0), asked, 0.01);
        Assert.Equal(asked, row.PixelSize.Y, 0.01);
        // Of the 200 in width, 144 remain for the title after the 20 of the control on the right
        // and three gaps of 12.
        Assert.InRange(first.RealTextWidth, 10, 200 - 12 - 12 - 20 - 12);
        Assert.Equal(12, second.BorderMin.X);
        // y grows upwards, so a bottom edge above the next top means no overlap. The 8 after the
        // title and the 6 after the comment are checked with 0.1 to spare for rounding.
        if (comment.Length > 0)
            Assert.True(Bottom(first) >= Top(second) + 7.9f && Bottom(second) >= Bottom(row.CellContainer) + 5.9f);
        else
            Assert.False(second.SceneObject.Active);
        Assert.Empty(_stage.Failures);
    }

    /// <summary>Between title and comment of a fixed row the room is shared; where there is too little the comment keeps one line.</summary>
    [Fact]
    public void Texts_fit_a_fixed_height()
    {
        var row = Add(row => (row.FloatingItemHeight, row.SpaceBeforeTitle, row.SpaceAfterComment) = (false, 0, 0));
        (row.Title, row.Comment) = ("Moon", "rises");
        // The texts are fitted by UpdateHeight; the row's own size is set separately to the same
        // value.
        row.UpdateHeight(90);
        row.DesignSize = new(0, 90);
        _stage.Step(2);
        // The room left over is split into three equal gaps: above the title, between the texts
        // and below the comment. Adding 0.5 before Floor rounds to the nearest whole, so 50 left
        // over would give 17.
        var third = MathF.Floor(((90 - row.TitleText!.RealTextHeight - row.CommentText!.RealTextHeight) / 3) + 0.5f);
        Assert.Equal((third, third), (row.TitleText.BorderMax.Y, row.CommentText.BorderMin.Y));

        row.Comment = "rises long after the Sun has gone down in the west";
        row.UpdateHeight(40);
        row.DesignSize = new(0, 40);
        _stage.Step(2);
        Assert.DoesNotContain('\n', row.CommentText.DisplayString);
        Assert.EndsWith("...", row.CommentText.DisplayString);
        // Height and lower border of the title together fill the 40, so it begins at the row's
        // upper edge.
        Assert.Equal(40, row.TitleText.DesignSize.Y + row.TitleText.BorderMin.Y);
        // The texts may meet, and overlap by half a pixel at most from rounding.
        Assert.True(Bottom(row.TitleText) >= Top(row.CommentText) - 0.51f);
        Assert.Equal(40, row.GetHeight());
    }

    [Fact]
    public void Lines_and_marks_show_what_they_are_told()
    {
        var row = Add();
        row.UpdateTopSeparator(SeparatorState.LeftBorder);
        row.UpdateBottomSeparator(SeparatorState.None);
        // LeftBorder indents the line by 12 on the left and lets it run to the right edge, while
        // None switches its object off.
        Assert.Equal((true, 12, 0, false),
            (row.SeparatorTop!.SceneObject.Active, row.SeparatorTop.BorderMin.X, row.SeparatorTop.BorderMax.X, row.SeparatorBottom!.SceneObject.Active));

        var mark = new SceneObject("mark", _root).Add<Control>(c => c.DesignSize = new(20, 10));
        var details = new SceneObject("details", _root).Add<ListItemDetails>(d => d.DetailsControls = [null, null, mark]);
        // SelectableGroup picks the third entry, mark, and the details take its width of 20. Group
        // has no control here, so the width falls to 0 though the details object stays active.
        details.CurrentType = ListItemDetails.ItemDetailsType.SelectableGroup;
        Assert.Equal((true, 20), (mark.SceneObject.Active, details.DesignSize.X));
        details.CurrentType = ListItemDetails.ItemDetailsType.Group;
        Assert.Equal((false, 0, true), (mark.SceneObject.Active, details.DesignSize.X, details.SceneObject.Active));
    }

    [Fact]
    public void Choices_inside_a_row_and_the_row_that_fetches_more()
    {
        var row = new SceneObject("row", Add().SceneObject.Parent).Add<ListItemNested>(r =>
        {
            (r.Anchor, r.FloatingItemHeight) = ([AnchorRule.BOTH_SIDE, AnchorRule.MAX_SIDE], true);
            r.CellContainer = r.SceneObject.AddFilling<Control>("cell");
            r.NestedList = r.CellContainer.SceneObject.AddFilling<RowList>("choices", list => (list.Sections, list.HeaderSpace) = ([3], 0));
        });
        // The row has no texts of its own to measure: with HeaderSpace 0 the 150 comes from the
        // three nested rows, and is known before a frame has passed.
        Assert.Equal(150, row.GetHeight());
        _stage.Step(2);
        Assert.Equal("row 0.0, row 0.1, row 0.2", ((RowList)row.NestedList!).Rows);

        var more = TemplateParts.Create<LoadMoreListItem>("Templates/Interface/LoadMoreRow", row.SceneObject.Parent!)!;
        // Waiting swaps the icon for the wheel.
        more.StartWait();
        Assert.Equal(("Left", false, true), (more.Left!.SceneObject.Name, more.Icon!.SceneObject.Active, more.Wheel!.SceneObject.Active));
        Assert.Empty(_stage.Failures);
    }

    private ListItem Add(Action<ListItem>? before = null)
    {
        var list = new SceneObject("list", _root).Add<Control>(c => c.DesignSize = new(200, 500));
        // Gives the parent a frame first, so its width is settled when the row is made in it. The
        // callback goes to Create, as the spaces have to be set before the row is finished.
        _stage.Step();
        return TemplateParts.Create<ListItem>("Templates/Interface/ListRow", list.SceneObject, before)!;
    }

    /// <summary>
    /// PixelPosition is the control's middle, so half the height leads to either edge.
    /// </summary>
    private static float Top(Control control) => control.PixelPosition.Y + (control.PixelSize.Y / 2);
    private static float Bottom(Control control) => control.PixelPosition.Y - (control.PixelSize.Y / 2);
}
