/*
 * Fills a card with a long sectioned list that reuses its rows. The list asks StarList for counts,
 * heights, headers and rows; CreateItem takes a row from a stack of spare ones or makes a new one,
 * and WillItemDestroy puts rows that leave the view back on that stack.
 */
using System.Collections;
using System.Globalization;

namespace Ostrel;

/// <summary>A list of 50,000 rows under headers that stay in view.</summary>
internal static class ListCards
{
    [Scene(Showcase.Name)]
    private static IEnumerator Build(Scene scene)
    {
        Showcase.AddCard(scene, "50,000 stars", 300).AddFilling<StarList>("stars");
        yield break;
    }

    private sealed class StarList : ListControl
    {
        private const int Hours = 25;
        /// <summary>
        /// 25 sections of 2000 rows make the 50,000 in the card's title; change them together.
        /// </summary>
        private const int StarsInHour = 2000;

        private readonly Stack<ListItem> _spare = [];

        public override int SectionCount() => Hours;
        public override int ItemCount(int section) => StarsInHour;
        public override float GetHeaderSpace(int section) => 28;
        public override float GetItemSpace(int section, int index) => 50;

        public override Control? CreateHeader(int section)
        {
            var header = TemplateParts.Create<Control>("Templates/Interface/ListHeader", SceneObject);
            if (header?.GetChild<SpriteText>("title") is { } title)
                title.Text = string.Create(CultureInfo.InvariantCulture, $"Group {section + 1}");
            return header;
        }

        public override Control? CreateItem(int section, int index)
        {
            // MakeRow runs only for a new row, so a reused one does not get its two icons a second
            // time.
            if (!_spare.TryPop(out var row))
                row = TemplateParts.Create<ListItem>("Templates/Interface/ListRow", SceneObject, MakeRow);
            if (row == null)
                return null;
            // Title and separator depend on the place in the list and must be set on every pass,
            // as a reused row still carries those of its last place. Numbers run on across
            // sections: section 2, index 0 is 2 * 2000 + 0 + 1 = 4001.
            row.Title = string.Create(CultureInfo.InvariantCulture, $"Star {(section * StarsInHour) + index + 1}");
            row.UpdateBottomSeparator(IsLastItemInSection(section, index) ? SeparatorState.None : SeparatorState.LeftBorder);
            return row;
        }

        // Rows that leave the view come back as others.
        public override bool WillItemDestroy(Control ctrl, int section, int index)
        {
            // The cast holds because CreateItem hands out nothing but ListItem rows. Returning
            // false keeps the row alive for the stack.
            _spare.Push((ListItem)ctrl);
            return false;
        }

        private static void MakeRow(ListItem row)
        {
            row.FloatingItemHeight = false;
            row.Left = row.CellContainer!.SceneObject.AddIcon("icon", "star-on", "AccentColor", 20);
            row.Right = row.CellContainer.SceneObject.AddIcon("more", "chevron-right", "SecondaryTextColor", 20);
        }
    }
}
