/*
 * Shows rows that are either choices, with a title across the whole width, or facts, with a title
 * on the left and a text beside it. Show stores the rows and resets the base list, which gets
 * their number, heights and controls from the overrides here. Heights and columns depend on
 * _width, so OnLayout resets the list too when the width changes.
 */
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Rows of a title, or of a title with a text beside it that may hold links.</summary>
internal sealed class FactsList : ListControl
{
    private const float Margin = 12, LineHeight = 22, RowGap = 12, TitleShare = 0.36f;

    private IReadOnlyList<Row> _rows = [];
    private SpriteText? _ruler;
    private float _width;

    /// <param name="Title">What it is.</param>
    /// <param name="Text">What is said of it.</param>
    /// <param name="Click">Chooses the row; null for a fact.</param>
    /// <param name="IsChosen">Stands out.</param>
    /// <param name="OpenLink">Gets the moment of a link.</param>
    public sealed record Row(string Title, TimePhraseInfo Text, Action? Click, bool IsChosen, Action<SkyParams>? OpenLink = null);

    public void Show(IReadOnlyList<Row> rows, bool keepPlace)
    {
        // _rows must be replaced before ResetContent, since the item methods read it by index.
        _rows = rows;
        ResetContent();
        if (!keepPlace)
            ScrollToPos(0, animated: false, discrete: false);
    }

    public override int ItemCount(int section) => _rows.Count;

    public override void OnLayout()
    {
        base.OnLayout();
        // Changes under one point are ignored, so the rows aren't rebuilt at each layout.
        if (Math.Abs(Size(inPoints: true).X - _width) < 1)
            return;
        _width = Size(inPoints: true).X;
        ResetContent();
    }

    /// <summary>
    /// A text of two lines takes 2 * 22 + 12 = 56.
    /// </summary>
    public override float GetItemSpace(int section, int index) => (Lines(_rows[index]) * LineHeight) + RowGap;

    public override Control? CreateItem(int section, int index)
    {
        var row = _rows[index];
        var item = new SceneObject("row", SceneObject);
        if (row.Click != null)
            item.AddFilling<Sprite>("pressed", static look =>
            {
                look.ShowPlain();
                look.ColorTag = "ButtonPressedColor";
            });
        item.AddText("title", row.Title, row.IsChosen ? "AccentColor" : row.Click != null ? "TextColor" : "SecondaryTextColor", before: title =>
        {
            (title.BorderMin, title.BorderMax) = (new(Margin, 0), new(Margin, 0));
            // At a width of 600 the title is 600 * 0.36 - 12 = 204 wide, and the fact starts at
            // 216 + 12 = 228.
            if (row.Click == null)
                (title.Anchor, title.DesignSize, title.BorderMax) = ([MIN_SIDE, MAX_SIDE], new((_width * TitleShare) - Margin, LineHeight), new(0, RowGap / 2));
        });
        if (row.Text.Text is { Length: > 0 } text)
            AddFact(item, row, text);
        var control = item.Add<Button>(button =>
        {
            (button.Anchor, button.DesignSize, button.MouseControl) = ([BOTH_SIDE, MAX_SIDE], new(0, GetItemSpace(section, index)), row.Click != null);
            button.OnButtonClick = _ => row.Click?.Invoke();
        });
        // Comes after the texts are added, because it goes down the finished row and applies the
        // colours and sizes that their tags name.
        UIUtils.ChangeStyleRecursively(item, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        return control;
    }

    private void AddFact(SceneObject item, Row row, string words)
    {
        var fact = new SceneObject("fact", item);
        fact.Add<HrefAnalyzer>();
        fact.Add<SpriteText>(text =>
        {
            text.Font = InterfaceFonts.Regular;
            text.CharacterSizeTag = "TextSize";
            text.ColorTag = "TextColor";
            text.RichText = true;
            text.Multiline = true;
            (text.Anchor, text.BorderMin, text.BorderMax) = ([BOTH_SIDE, BOTH_SIDE], new((_width * TitleShare) + Margin, RowGap / 2), new(Margin, RowGap / 2));
            text.Text = words;
            text.OpenHref += (_, link) =>
            {
                // The href is an index into the text's moments; one that is no number or is too
                // large does nothing.
                if (int.TryParse(link.Href, out var number) && number < row.Text.ParamByIndex.Length)
                    row.OpenLink?.Invoke(row.Text.ParamByIndex[number]);
            };
        });
    }

    private int Lines(Row row)
    {
        // Before the first layout there is no width to reckon with, so a row counts as one line
        // until OnLayout rebuilds.
        if (string.IsNullOrEmpty(row.Text.Text) || _width <= 0)
            return 1;
        if (_ruler == null)
        {
            _ruler = SceneObject.AddText("ruler", "", before: static text => text.SceneObject.Active = false);
            UIUtils.ChangeStyleRecursively(_ruler.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        }
        var room = (_width * (1 - TitleShare)) - (2 * Margin);
        // Estimates the wrapping with a tenth to spare: at width 600 the room is 384 - 24 = 360,
        // and a text 500 wide gives 550 / 360, rounded up to 2 lines. A text with moments is
        // measured as an empty one.
        return Math.Max(1, (int)Math.Ceiling(_ruler.GetTextWidth(row.Text.ParamByIndex.Length > 0 ? "" : row.Text.Text) * 1.1f / room));
    }
}
