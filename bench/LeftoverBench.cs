/*
 * Opens and closes panels of the sky application over and over, and compares what Belongings
 * counts before and after. Run starts the application at a set time, waits for two scenes and a
 * viewer, and only then asks for the services. Some first rounds fill what is kept, then a hundred
 * more are compared with them. Each round goes through Open and Close, which both wait in Settle
 * until the navigation is at rest.
 */
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>Lists, passes, graphs, tables and tags are opened a hundred times, in windows of changing size, and every tab is chosen.</summary>
internal static class LeftoverBench
{
    /// <summary>
    /// Both numbers are even, so each series ends with an odd round and both counts are taken in a
    /// window 640 wide. An odd number would compare different sizes.
    /// </summary>
    private const int FirstRounds = 6, Rounds = 100;

    public static void Run()
    {
        using var stage = new Stage(640, 480) { SkipsPictures = true };
        // Set before the start is loaded, so that the application begins from this moment and not
        // from the time of the run.
        WallClock.Utc = new DateTime(2026, 11, 24, 12, 0, 0, DateTimeKind.Utc);
        UsualStart.Load();
        stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 30);
        stage.Step(30);
        var (navigation, objects, sky) =
            (ServiceInitializer.Instance<NavigationManager>()!, ServiceInitializer.Instance<IObjects>()!, ServiceInitializer.Instance<ISkyCore>()!);
        var (station, mars) = (objects.SkyObject(SkyObjectType.Satellite, 25544)!, objects.SkyObject(SkyObjectType.Planet, 4)!);
        var orion = objects.SkyObjects<Constellation>(SkyObjectType.Constellation).First(static it => it.Name == "Ori");

        // What is kept for the next time is there after some rounds: each size of the window has its own, and pictures come late.
        for (var i = 0; i < FirstRounds; i++)
            Round(i);
        var before = Belongings.Count();
        for (var i = 0; i < Rounds; i++)
            Round(i);
        var after = Belongings.Count();
        Console.WriteLine($"  After the first rounds:     {Words(before)}\n  After a hundred times more: {Words(after)}");
        // Sorted by growth, the largest first. A name that wasn't there before counts as 0, so new
        // kinds are listed too, while those that shrank or stayed equal are left out.
        foreach (var (name, count) in after.OrderByDescending(it => it.Value - before.GetValueOrDefault(it.Key)))
            if (count > before.GetValueOrDefault(name))
                Console.WriteLine($"    {name}: {before.GetValueOrDefault(name)}, then {count}");

        void Round(int i)
        {
            var now = (sky.SkyParamsProvider().Now, true);
            Open(new ConnectedObjectsViewState(orion, now, NavigationSource.Item));
            // The cast relies on Open having settled: the top panel must be the view of the state
            // just opened, or this throws.
            var list = ((ConnectedObjectsView)navigation.TopPanel!).ObjectsList!;
            foreach (var tab in (ReadOnlySpan<string>)["0", "1", "2", "3"])
                list.SortingClick(tab);
            Close();
            Open(new PassesViewState(station, now, NavigationSource.Item));
            foreach (var isAll in (ReadOnlySpan<bool>)[false, true])
                ((PassesView)navigation.TopPanel!).SelectTab(isAll);
            Close();
            foreach (var tab in (ReadOnlySpan<string>)["0", "1", "2"])
            {
                Open(new ObjectInfoCardState(mars, NavigationSource.Sky) { TabName = tab });
                Close();
            }

            void Close()
            {
                stage.Step(2);
                // The size changes while the panel is still open, so it must lay itself out anew.
                // Even rounds go to 400 and odd ones to 640; within a round only the first Close
                // changes the size, and the later ones ask for the same again.
                stage.Resize(i % 2 == 0 ? 400 : 640, 480);
                stage.Step(3);
                navigation.Back();
                Settle();
            }
        }

        void Open(IPanelState state)
        {
            navigation.Open(state);
            Settle();
        }

        void Settle()
        {
            // Longer than a panel moves, in long frames of which only the last are drawn.
            stage.Step(8, 0.2);
            stage.StepUntil(() => !navigation.IsTransitInProgress, 7);
        }
    }

    /// <summary>
    /// Sums the entries whose names begin with "handler ". A missing scene object entry counts as
    /// 0, but mesh, material and texture must be in the dictionary, as the indexer throws without
    /// them.
    /// </summary>
    private static string Words(Dictionary<string, int> counts) =>
        $"{counts.Where(static it => it.Key.StartsWith("handler ", StringComparison.Ordinal)).Sum(static it => it.Value)} handlers, "
        + $"{counts.GetValueOrDefault("Ostrel.SceneObject")} scene objects, "
        + $"{counts["mesh"]} meshes, {counts["material"]} materials, {counts["texture"]} textures";
}
