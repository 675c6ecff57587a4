/*
 * Builds a menu row from an FAQRow, whose press asks the controller to scroll to the entry's
 * target row.
 */
using System.Globalization;
using Ostrel.Service;

namespace Ostrel;

/// <summary>A question that leads to its answer, or one with its answer below it.</summary>
public sealed class FAQMenuItem(FAQRow entry) : MenuItem("ListItemFAQ")
{
    public override string Name => string.IsNullOrEmpty(entry.Name) ? "Credits" : entry.Name;
    public override float Space => OwnHeight();

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        (row.Title, row.Comment) = (entry.Question, entry.Answer);
        // A question without an answer takes the comment's colour tag, and it does so before
        // Restyle looks the colours up.
        if (entry.Answer.Length == 0)
            row.TextColorTag = row.CommentColorTag;
        Restyle(row);
        row.OnButtonClick = _ => controller.PerformAction("ScrollToRow", entry.TargetRow.ToString(CultureInfo.InvariantCulture));
    }
}
