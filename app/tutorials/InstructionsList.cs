/*
 * Shows the steps of a tutorial as rows that it makes all at once in Init and keeps until the next
 * Init. The base list asks for them by index and for their heights, which depend on the width and
 * on the free space above each. When the size changes, OnLayout chooses that space for all rows
 * before the content is laid out again. While the list moves, ListScrolled passes the position on.
 */
using System.Globalization;
using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>The numbered steps of a tutorial, below what hinders this machine. It spreads them where there is room.</summary>
public sealed class InstructionsList : ListControl
{
    private const string Table = "experience";

    /// <summary>
    /// The message, if there is one, is row 0, and step i is then row i + 1.
    /// </summary>
    private readonly List<InstructionsListItem> _instructionItems = [];
    private Vector2 _prevSize;

    public delegate void ListScrolledDelegate(float scrollPosition);

    public event ListScrolledDelegate? ListScrolled;

    /// <summary>From the template.</summary>
    public Template InstructionTemplate { get; set; } = null!;

    // Above each step, in points: where all is to be seen at once, and where all fits.
    public float MinItemContentBorder { get; set; } = 12;
    public float MaxItemContentBorder { get; set; } = 24;

    public void Init(Tutorial tutorial) => Init(tutorial, "");

    /// <param name="message">Stands above the steps; none when empty.</param>
    public void Init(Tutorial tutorial, string message)
    {
        ResetContent();
        // WillItemDestroy keeps the base list from destroying rows, so the old ones have to go
        // here.
        _instructionItems.ForEach(row => row.SceneObject.Destroy());
        _instructionItems.Clear();
        if (message.Length > 0)
            Add("", message, null).SetHeader();
        for (var i = 0; i < tutorial.InstructionsCount; i++)
            Add((i + 1).ToString(CultureInfo.CurrentCulture), Localization.Localize(tutorial.InstructionLocalizationTag(i), Table),
                tutorial.InstructionImageTemplate(i));
        // Makes the next layout see a changed size and spread the new rows, though the list itself
        // is as large as before.
        _prevSize = default;
    }

    public override int ItemCount(int section) => _instructionItems.Count;
    public override Control? CreateItem(int section, int index) => _instructionItems[index];
    public override float GetItemSpace(int section, int index) => _instructionItems[index].GetHeight(Size(inPoints: true).X);
    public override bool WillItemDestroy(Control ctrl, int section, int index) => false;

    public override void OnLayout()
    {
        if ((PixelSize - _prevSize).LengthSquared() >= 1e-10f)
        {
            _prevSize = PixelSize;
            // Must precede the reset: GetItemSpace gets its heights from GetHeight, which adds the
            // ContentBorder set here.
            Spread();
            SimpleResetContent();
        }

        base.OnLayout();
        // A layout at rest reports nothing.
        if (ScrollSpeed != 0)
            ListScrolled?.Invoke((float)ScrollPosition);
    }

    private void Spread()
    {
        var (room, needed) = (Size(inPoints: true) - new Vector2(0, MaxInset), 0f);
        foreach (var row in _instructionItems)
        {
            // The wide border is tried first and has to be set before measuring, as it is part of
            // the height.
            row.ContentBorder = MaxItemContentBorder;
            needed += row.GetHeight(room.X);
        }

        // One step too many narrows all rows alike: with six rows, 24 to 12 saves about 72 points.
        // What still doesn't fit is scrolled.
        if (needed > room.Y)
            _instructionItems.ForEach(row => row.ContentBorder = MinItemContentBorder);
    }

    private InstructionsListItem Add(string index, string text, Template? picture)
    {
        var row = InstructionTemplate.Create(SceneObject).Get<InstructionsListItem>()!;
        row.Init(index, text, picture);
        row.SceneObject.Active = false;
        UIUtils.ChangeStyleRecursively(row.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        _instructionItems.Add(row);
        return row;
    }
}
