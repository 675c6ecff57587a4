/*
 * Answers to the resource name Test/Model with a builder that leaves its root empty.
 */
namespace Ostrel.Tests;

internal static class TestModel
{
    [Resource("Test/Model")]
    private static void Build(SceneObject root) { }
}
