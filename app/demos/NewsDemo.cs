using System.Collections;
using Ostrel.Interface.NewsFeed;
using Ostrel.Service.NewsFeed;

namespace Ostrel;

/// <summary>The news in a panel that needs neither sky nor navigation.</summary>
internal static class NewsDemo
{
    [Scene("News")]
    private static IEnumerator Build(Scene scene)
    {
        new SceneObject("Services").Add<ServiceInitializer>(services => services.Groups =
        [
            InitializerGroup.Of("Ground", typeof(Dispatcher), typeof(Orientation), typeof(Service.Core.StatesProvider), typeof(Service.Languages),
                typeof(Service.Media.CacheMediaDataProvider), typeof(NewsFeedDataProvider), typeof(NewsProvider)),
        ]);
        BaseInterface.Create<BaseInterface>().SceneObject.Add<Opener>();
        yield break;
    }

    /// <summary>Once the services are there.</summary>
    private sealed class Opener : Component
    {
        protected override void OnStart() => TemplateParts.Create<NewsFeedView>(
            "Templates/Interface/NewsFeed/NewsFeedView", SceneObject)?.Open();
    }
}
