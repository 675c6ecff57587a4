/*
 * Builds the topic screen: a NewsFrame with the description and the articles in its layout, and on
 * the root a TopicView that refers to both. The two lists are made first, because the frame and
 * the view are handed them.
 */
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The screen of a topic.</summary>
internal static class TopicTemplates
{
    private const float Margin = 20;

    [Resource("Templates/Panels/TopicView")]
    private static void Build(SceneObject root)
    {
        var frame = new NewsFrame(root);
        var articles = new SceneObject("articles", frame.Layout).Add<TopicList>(list =>
        {
            (list.Anchor, list.RoomBelow) = ([BOTH_SIDE, BOTH_SIDE], new(Margin, Margin));
            // TopicList also reads the height of its rows from this template.
            list.CellTemplate = Resources.Load<Template>("Templates/Rows/NewsCell")!;
        });
        var description = new SceneObject("description", frame.Layout).Add<TopicDescriptionList>(list =>
            (list.Anchor, list.SpaceAbove, list.SpaceBetween) = ([BOTH_SIDE, BOTH_SIDE], 16, 12));
        frame.Complete([description, articles], articles, description);
        root.Add<TopicView>(view =>
            (view.Anchor, view.Title, view.TopicList, view.TopicDescList) = ([BOTH_SIDE, BOTH_SIDE], frame.Title, articles, description));
    }
}
