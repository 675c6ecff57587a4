/*
 * Checks Matrix4 and Unit against numbers worked out by hand: projection, rotation, placement,
 * products and unit vectors. Matrices act on column vectors, so the rightmost factor of a product
 * applies first, as in projection * view. Rounded vectors are compared through Near.
 */
using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public class SpaceTests
{
    private const float Degree = MathF.PI / 180;

    [Theory]
    [InlineData(1, 0, 5, 1068, 540)]
    [InlineData(0, 1, 5, 960, 648)]
    public void A_camera_looks_along_z_with_pixels_from_the_lower_left(float x, float y, float z, float pixelX, float pixelY)
    {
        // The projection looks along negative z, so the view flips z first. For (1, 0, 5) clip x
        // is 1 / (5 * 16/9) = 0.1125, and 1.1125 * 960 = 1068.
        var view = Matrix4.Scale(new(1, 1, -1)) * Matrix4.Identity.Inverse;
        var clip = (Matrix4.Perspective(90, 1920f / 1080, 0.1f, 100) * view).Point(new(x, y, z));
        Assert.Equal(pixelX, (clip.X + 1) * 960, 0.01f);
        Assert.Equal(pixelY, (clip.Y + 1) * 540, 0.01f);
    }

    [Fact]
    public void Clip_depth_runs_from_minus_one_to_one()
    {
        // With near 2/39 and far 2, (far + near) / (near - far) is -80/76 = -20/19.
        var projection = Matrix4.Perspective(60, 1, 2 / 39f, 2);
        Assert.Equal(-20 / 19f, projection[2, 2], 1e-6f);
        Assert.Equal(-2 / 19f, projection[2, 3], 1e-6f);
        Assert.Equal(-1, projection.Point(new(0, 0, -2 / 39f)).Z, 1e-5f);
        Assert.Equal(1, projection.Point(new(0, 0, -2)).Z, 1e-5f);

        // 960 and 540 are half extents, and z changes its sign: 5000 of 10000 becomes -0.5.
        var flat = Matrix4.Orthographic(960, 540, -10000, 10000);
        Near(new(100 / 960f, 50 / 540f, -0.5f), flat.Point(new(100, 50, 5000)));
    }

    [Fact]
    public void Positive_angles_turn_forward_to_the_right_and_down()
    {
        Near(new(1, 0, 0), Matrix4.Rotation(Quaternion.CreateFromAxisAngle(Vector3.UnitY, 90 * Degree)).Direction(Vector3.UnitZ));
        Near(new(0, -0.5f, 0.866f), Matrix4.Rotation(Quaternion.CreateFromAxisAngle(Vector3.UnitX, 30 * Degree)).Direction(Vector3.UnitZ));
        // Roll applies first, about z itself, so it leaves forward alone; x is sin 40° * cos 30° =
        // 0.557.
        Near(new(0.557f, -0.5f, 0.663f), Matrix4.Rotation(Quaternion.CreateFromYawPitchRoll(40 * Degree, 30 * Degree, -20 * Degree)).Direction(Vector3.UnitZ));
    }

    [Fact]
    public void A_place_scales_turns_then_moves_and_its_inverse_leads_back()
    {
        // (0, 0, 1) is stretched to (0, 0, 4), turned to (4, 0, 0) and moved to (14, 20, 30);
        // Direction leaves out the move.
        var place = Matrix4.Place(new(10, 20, 30), Quaternion.CreateFromAxisAngle(Vector3.UnitY, 90 * Degree), new(1, 1, 4));
        Near(new(14, 20, 30), place.Point(new(0, 0, 1)));
        Near(new(4, 0, 0), place.Direction(new(0, 0, 1)));
        Assert.Equal(10, place[0, 3]);

        var chain = Matrix4.Perspective(50, 1.5f, 0.5f, 80) * place;
        Near(new(3, 2, -7), chain.Inverse.Point(chain.Point(new(3, 2, -7))));
    }

    [Fact]
    public void A_triple_product_keeps_what_two_roundings_lose()
    {
        // An eye a hundred million units away, half a unit from the point: the two large numbers cancel only if they are never rounded.
        var far = Matrix4.Translation(new(-1e8f, 0, 0));
        var near = Matrix4.Translation(new(1e8f, 0, 0));
        // Floats near 1e8 are 8 apart, so near * half, rounded by itself, would lose the 0.5.
        var half = Matrix4.Translation(new(0.5f, 0, 0));
        Assert.Equal(0.5f, Matrix4.Product(far, near, half)[0, 3]);
    }

    [Fact]
    public void Unit_gives_zero_where_there_is_no_direction()
    {
        // A length of 1e-5 still counts as none, while 2e-5 gives a direction.
        Assert.Equal(Vector3.Zero, new Vector3(1e-5f, 0, 0).Unit());
        Assert.Equal(new(0, 0, -1), new Vector3(0, 0, -2e-5f).Unit());
    }

    private static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-3f, $"expected {expected}, got {actual}");
}
