namespace Ostrel;

// A reader stays at the same line when the rows get other lengths, as in a window of another width.
public partial class ListControl
{
    /// <summary>The item at the leading edge, and which share of it has passed there.</summary>
    public (int Section, int Index, double Share) TopRow => scrollPosition <= 0 ? default : ReadRow;

    /// <summary>The same; but at the beginning, where the first items may still be empty, it is the first one that isn't.</summary>
    public (int Section, int Index, double Share) ReadRow
    {
        get
        {
            for (var s = itemOffsets.Count - 1; s >= 0; s--)
            {
                if (itemOffsets[s] is not [var first, ..] || (first > scrollPosition && s > 0))
                    continue;
                var i = Math.Min(FirstItem(itemOffsets[s], itemSpaces[s], scrollPosition + Sliver), itemOffsets[s].Count - 1);
                return (s, i, itemSpaces[s][i] > 0 ? (scrollPosition - itemOffsets[s][i]) / itemSpaces[s][i] : 0);
            }

            return default;
        }
    }

    /// <summary>Works out the offsets anew, and stands at once where that item is now.</summary>
    public void ReturnTo((int Section, int Index, double Share) row)
    {
        CalculateOffsets();
        if (row == default)
            ScrollToPos(0, animated: false, discrete: false);
        else if (Has((row.Section, row.Index)))
            ScrollToPos(itemOffsets[row.Section][row.Index] + (row.Share * itemSpaces[row.Section][row.Index]), animated: false, discrete: false);
    }
}
