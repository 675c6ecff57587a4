namespace Ostrel;

// A reader stays at the same line when the rows get other lengths, as in a window of another width.
public partial class ListControl
{
    /// <summary>The item at the leading edge, and which share of it has passed there.</summary>
    public (int Section, int Index, double Share) TopRow => ScrollPosition <= 0 ? default : ReadRow;

    /// <summary>The same; but at the beginning, where the first items may still be empty, it is the first one that isn't.</summary>
    public (int Section, int Index, double Share) ReadRow
    {
        get
        {
            for (var s = ItemOffsets.Count - 1; s >= 0; s--)
            {
                if (ItemOffsets[s] is not [var first, ..] || (first > ScrollPosition && s > 0))
                    continue;
                var i = Math.Min(FirstItem(ItemOffsets[s], ItemSpaces[s], ScrollPosition + Sliver), ItemOffsets[s].Count - 1);
                return (s, i, ItemSpaces[s][i] > 0 ? (ScrollPosition - ItemOffsets[s][i]) / ItemSpaces[s][i] : 0);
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
            ScrollToPos(ItemOffsets[row.Section][row.Index] + (row.Share * ItemSpaces[row.Section][row.Index]), animated: false, discrete: false);
    }
}
