/*
 * Adds a counter at the right side of a simple row. The count may come before or after the row is
 * made: it is kept in a field, and Fill shows it at its end.
 */
using System.Globalization;

namespace Ostrel;

/// <summary>A row that counts what is new behind it.</summary>
public sealed class NewsFeedMenuItem(string? text, string? textColorTag, string? icon, MenuPress press, string? templateName)
    : SimpleMenuItem(text, textColorTag, null, icon, press, templateName)
{
    private const int Most = 100;

    private int _newItemCount;
    private SpriteText? _counter;

    public void OnUpdateNewsCount(int count)
    {
        _newItemCount = count;
        if (_counter == null)
            return;
        _counter.Text = count > Most ? "99+" : count.ToString(CultureInfo.InvariantCulture);
        _counter.SetActive(count > 0);
    }

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        base.Fill(row, controller, builder);
        // The base may have put a button here for the press. It gives way to the counter, while
        // the row itself keeps its click.
        row.Right?.SceneObject.Destroy();
        row.Right = _counter = builder.Create<SpriteText>("NewsFeed/MenuItemCounter", row.CellContainer, true);
        OnUpdateNewsCount(_newItemCount);
    }
}
