using System.Collections;
using Ostrel.NoctovaPro;

namespace Ostrel;

/// <summary>All that the program says of objects and events, from any place, on any date and in any language.</summary>
internal static class FactsDemo
{
    [Scene("Facts", "All that is said of objects and events")]
    private static IEnumerator Build(Scene scene) => SampleRoom.Build("Facts", static room =>
    {
        room.Widen();
        room.Middle.AddFilling<FactsPage>("page");
    }, [.. StartUp.Groups]);
}
