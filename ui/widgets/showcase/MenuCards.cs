/*
 * Shows four kinds of menu row in one list, without a real menu behind them. Build writes a
 * section as the nested dictionaries the list takes, and Answers, its controller, turns each entry
 * into a row by its "type".
 */
using System.Collections;

namespace Ostrel;

/// <summary>Rows of the help, with texts to try them, and a row that asks for stars.</summary>
internal static class MenuCards
{
    [Scene(Showcase.Name)]
    private static IEnumerator Build(Scene scene)
    {
        var list = Showcase.AddCard(scene, "Rows of menus", 330).AddFilling<NewMenuList>("rows", rows => rows.FloatingHeader = false);
        // All four entries carry the same text, but only "rateItem" goes on to the base class with
        // it; the others get fixed texts in CreateItem.
        var section = new Dictionary<string, object?>
        {
            ["name"] = "",
            ["items"] = new List<object?>(new[] { "rateItem", "term", "question",
                "answer" }.Select(type => new Dictionary<string, object?> { ["type"] = type, ["text"] = "Do you like it?" })),
        };
        list.Init("rows", [section], new Answers(), MenuBuilder.Instance);
        yield break;
    }

    private sealed class Answers : MenuControllerBase
    {
        public override float DefaultItemHeight => 54;
        public override float DefaultSectionHeaderHeight => 30;
        public override bool UseDefaultRootTitleBar => false;
        public override string GetMenuSectionHeaderPath => "SectionHeader";

        /// <summary>
        /// A type not named here falls through to the base class, so a new kind of row needs a case
        /// only if it is to have its own content.
        /// </summary>
        public override IMenuItem? CreateItem(Dictionary<string, object?> entry) => GetString(entry, "type") switch
        {
            "term" => new HowToMenuItem(new("term", "Elongation", "The angle between a planet and the Sun.")),
            "question" => new FAQMenuItem(new("question", "Why do the planets keep to one line?", "", 3)),
            "answer" =>
                new FAQMenuItem(new("answer", "Why do the planets keep to one line?",
                    "They circle the Sun in nearly one plane, which we see from its edge.", 2)),
            _ => base.CreateItem(entry),
        };

        /// <summary>
        /// The two actions exist by name but do nothing, so using a row here has no effect outside
        /// the card.
        /// </summary>
        protected override void InitParameters() => MenuActions = new() { ["RateWithValue"] = _ => { }, ["ScrollToRow"] = _ => { } };
        /// <summary>
        /// Empty on purpose of the card: no state of these rows is kept.
        /// </summary>
        protected override void SaveStates() { }
    }
}
