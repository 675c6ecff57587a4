namespace Ostrel.NoctovaPro.PhotoEditor;

// A wide window has room for the groups and the settings of one of them; in a smaller one they take turns.
public sealed partial class MetadataSettings
{
    public const float WideHeight = 152, NarrowHeight = 200;
    public const float RowHeight = 64, ChoicesHeight = 36, ButtonHeight = 40;
    private const float Margin = 20, Gap = 12, LargestTile = 112, WideButton = 116;

    // Of the window: in half of a smaller one, one setting would hide all others.
    private const float LeastForBoth = 1000;

    public override void OnLayout()
    {
        base.OnLayout();
        var (isNarrow, width) = (Device.IsPortrait, Size(inPoints: true).X);
        var takesTurns = width < LeastForBoth;
        var column = takesTurns ? width : width / 2;
        var isOpen = CurrentMode != SettingsMode.Categories;
        Category.SetActive(isOpen);

        // "Constellations" needs all the room that a narrow window has.
        var (margin, gap) = isNarrow ? (12, 4) : (Margin, 8);
        var tile = WholePixel(Math.Min(LargestTile, (column - (2 * margin) - ((Tiles.Count - 1) * gap)) / Tiles.Count));
        for (var i = 0; i < Tiles.Count; i++)
        {
            (Tiles[i].DesignSize, Tiles[i].BorderMin) = (new(tile, LargestTile), new(margin + (i * (tile + gap)), 0));
            Tiles[i].SetActive(!takesTurns || !isOpen);
        }

        if (isOpen)
            PlaceCategory(isNarrow, column - (2 * Margin));
    }

    private void PlaceCategory(bool isNarrow, float width)
    {
        (Category.DesignSize, Category.BorderMax) = (new(width, 0), new(Margin, 0));
        var top = isNarrow ? Gap : Margin;
        var second = top + RowHeight + Gap;

        // The buttons stand beside the two rows, or below them.
        var button = isNarrow ? (width - Gap) / 2 : WideButton;
        var room = isNarrow ? 0 : WideButton + Gap;
        (Reset.DesignSize, Apply.DesignSize) = (new(button, ButtonHeight), new(button, ButtonHeight));
        (Reset.BorderMin, Apply.BorderMin) = (new(isNarrow ? 0 : width - button, 0), new(width - button, 0));
        var below = second + ChoicesHeight + Gap;
        Reset.BorderMax = new(0, isNarrow ? below : top + ((RowHeight - ButtonHeight) / 2));
        Apply.BorderMax = new(0, isNarrow ? below : second + ((ChoicesHeight - ButtonHeight) / 2));
        List.BorderMax = new(room, top);
        Choices.BorderMax = Message.BorderMax = Slider.Parent!.BorderMax = new(room, second);
    }
}
