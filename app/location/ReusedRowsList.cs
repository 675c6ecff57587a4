namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>A long list that fills rows anew which have left its view.</summary>
public abstract class ReusedRowsList : ListControl
{
    private const int MostSpareRows = 6;

    private readonly Stack<ListItem> _itemCache = [];

    public override bool WillItemDestroy(Control ctrl, int section, int index)
    {
        if (_itemCache.Count >= MostSpareRows)
            return true;
        _itemCache.Push((ListItem)ctrl);
        return false;
    }

    protected ListItem? TakeRow() => _itemCache.TryPop(out var spare) ? spare : MakeRow();

    /// <summary>Null without a template.</summary>
    protected abstract ListItem? MakeRow();
}
