/*
 * Checks the order that the sorter tells to transparent objects. They are registered under a
 * camera, the stage steps, and each Glass keeps the place it was told.
 */
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class TransparentSorterTests
{
    /// <summary>Distances, the shift of the first, and the places told.</summary>
    [Theory]
    [InlineData(10, 5, 0, 0, 1)]
    [InlineData(10, 9, 5, 1, 0)]
    public void The_farthest_comes_first(float first, float second, float shift, int placeOfFirst, int placeOfSecond)
    {
        using var stage = new Stage(64, 64);
        var sorter = new SceneObject("Camera").Add<Camera>().SceneObject.Add<TransparentSorter>();
        var (a, b, gone) = (new Glass(first), new Glass(second), new Glass(100));
        // The shift makes an object count as nearer: 10 - 5 = 5 is less than 9, so the first comes
        // after the second.
        sorter.AddObject(a, "", shift);
        sorter.AddObject(b, "");
        sorter.AddObject(gone, "");
        // Destroyed while still registered: the sorter must pass over it and leave no gap in the
        // places.
        gone.Transform.Destroy();
        stage.Step(2);
        Assert.Equal((placeOfFirst, placeOfSecond, -1), (a.Place, b.Place, gone.Place));
    }

    private sealed class Glass(float distance) : TransparentSorter.ISortHelperObject
    {
        /// <summary>
        /// -1 means that no place was told.
        /// </summary>
        public int Place { get; private set; } = -1;
        public bool IsActiveAndEnabled => true;
        public SceneObject Transform { get; } = new("Glass") { LocalPosition = new(0, 0, distance) };
        public void OnTransparentSort(TransparentOrderInfo info) => Place = info.Order;
    }
}
