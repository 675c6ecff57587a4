/*
 * Builds a sample room with a news view, made from a template once the listed service types are
 * given to the room as their own group. The view opens at once, and a button calls the same Open
 * again.
 */
using System.Collections;
using Ostrel.Interface.NewsFeed;
using Ostrel.Service.NewsFeed;

namespace Ostrel;

/// <summary>The news in a panel that needs neither sky nor navigation.</summary>
internal static class NewsDemo
{
    /// <summary>
    /// The group lists the general services before the two news providers.
    /// </summary>
    [Scene("News", "The list of articles, and an article")]
    private static IEnumerator Build(Scene scene) => SampleRoom.Build("News", Fill,
        InitializerGroup.Of("Ground", typeof(Dispatcher), typeof(Orientation), typeof(Service.Core.StatesProvider), typeof(Service.Languages),
            typeof(Service.Media.CacheMediaDataProvider), typeof(NewsFeedDataProvider), typeof(NewsProvider)));

    private static void Fill(SampleRoom room)
    {
        room.Widen();
        var view = TemplateParts.Create<NewsFeedView>("Templates/Interface/NewsFeed/NewsFeedView", room.Middle)!;
        room.AddButton("Open", view.Open);
        // Ties the room's back handling to this view, so the view has to be created first.
        room.AddPanelBack(view);
        view.Open();
    }
}
