namespace Ostrel;

/// <summary>A row whose cell is a list of choices, shown at its full length.</summary>
public class ListItemNested : ListItem
{
    public ListControl? NestedList { get; set; }

    protected override void FloatingHeightLayout()
    {
        if (Parent?.Size(true).X is not { } width || width == 0)
            return;
        PrepareLayout();
        var description = HasDescription ? Measure(DescriptionText!, width) : 0;
        var choices = NestedList?.ItemCount(0) ?? 0;
        Stack(choices == 0 ? 0 : choices * NestedList!.GetItemSpace(0, 0), description);
    }
}
