/*
 * Measures one graph control in two ways: opened for an object at a new moment, and laid out again
 * while time moves slightly. Run loads the scene, shows the page with the graph and only then
 * reads its control and time provider. The openings share both, so their order matters: the last
 * one leaves the altitude of Mars for the frame measurement.
 */
using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel.Benches;

/// <summary>Graphs of altitude and magnitude: how fast they open, and what they take while the clock runs.</summary>
internal static class GraphBench
{
    private const double AltitudeLimit = 2e7, MagnitudeLimit = 1e8, RestLimit = 3e5;

    public static void Run()
    {
        using var stage = new Stage(draw: false);
        var load = Scenes.Load("Lists");
        stage.StepUntil(() => load.IsDone);
        stage.Step(3);
        var pages = SceneObject.FindAny<ListsDemoPages>()!;
        pages.Show(4);
        stage.Step(3);
        var (graph, time, objects) = (pages.Altitude, pages.TimeMachine.TimeProvider!, ServiceInitializer.Instance<IObjects>()!);
        Open(SkyObjectType.Planet, 4, GraphProviderType.Altitude, "Mars", AltitudeLimit);
        Open(SkyObjectType.Planet, 31, GraphProviderType.Altitude, "The Moon", AltitudeLimit);
        Open(SkyObjectType.Satellite, 25544, GraphProviderType.Altitude, "The station", AltitudeLimit);
        Open(SkyObjectType.Planet, 31, GraphProviderType.Magnitude, "The Moon", MagnitudeLimit);
        Open(SkyObjectType.Planet, 4, GraphProviderType.Magnitude, "Mars", MagnitudeLimit);
        Open(SkyObjectType.Planet, 4, GraphProviderType.Altitude, "Mars again", AltitudeLimit);
        Measure.Calls("A frame while the clock runs", RestLimit, 200, count =>
        {
            for (var i = 0; i < count; i++)
            {
                // Tiny, yet not lost in rounding: near a Julian date of 2.46 million, neighbouring
                // doubles lie about 4.7e-10 apart.
                time.Jd += 1e-9;
                graph.Graph.Layout(graph);
            }
        });

        void Open(SkyObjectType type, int id, GraphProviderType kind, string name, double limit)
        {
            var shown = objects.SkyObject(type, id)!;
            // The callback ignores its count and opens once, which fits the 1 asked for here; a
            // larger number would need a loop.
            Measure.Calls($"{name}, {kind}", limit, 1, _ =>
            {
                // Another moment each time: nothing is known yet.
                time.Jd += 0.37;
                graph.Init(shown);
                graph.ChangeMode(kind);
                graph.Layout(graph.Parent);
            });
        }
    }
}
