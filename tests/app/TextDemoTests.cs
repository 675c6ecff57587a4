/*
 * Renders the scene of sample texts and judges the picture by its pixels alone. Columns counts the
 * bright pixels in each column of a rectangle, and Parts turns such counts into a number of
 * separate shapes. Letters that join leave no empty column between them and count as one.
 */
using Xunit;

namespace Ostrel.Tests;

public class TextDemoTests
{
    [Fact]
    public void Eight_scripts_are_seen_joined_and_in_their_own_forms()
    {
        Assert.SkipUnless(Folders.Locate("fonts/main.ttf") != null, "There are no fonts yet.");
        using var stage = new Stage();
        var load = Scenes.Load("Text");
        Assert.True(stage.StepUntil(() => load.IsDone));
        stage.Step(3);
        using var picture = stage.Picture();

        // The large word of each row; characters are told apart by empty columns between them.
        var parts = Enumerable.Range(0, 8).Select(row => Parts(Columns(picture, 205, 82 + (row * 64), 270, 55))).ToArray();
        Assert.Equal([4, 4, 4], parts[..3]);
        Assert.InRange(parts[3], 2, 3);
        Assert.All(parts[4..], count => Assert.InRange(count, 2, 12));

        var signs = Enumerable.Range(0, 4).Select(i => Columns(picture, 210 + (i * 140), 622, 110, 120)).ToArray();
        Assert.All(signs, sign => Assert.Contains(sign, ink => ink > 50));
        Assert.NotEqual(signs[0], signs[2]);
        Assert.NotEqual(signs[2], signs[3]);
    }

    /// <summary>How many pixels of each column are bright, in a rectangle from the upper left.</summary>
    private static int[] Columns(Texture picture, int left, int top, int width, int height)
    {
        // Four values belong to each pixel, and the lowest row comes first, so y is turned over
        // and the first value is compared.
        var pixels = picture.Pixels().ToArray();
        return [.. Enumerable.Range(left, width)
            .Select(x => Enumerable.Range(top, height).Count(y => pixels[(((picture.Height - 1 - y) * picture.Width) + x) * 4] > 100))];
    }

    /// <summary>
    /// A part begins where a column has ink and the one before has none or doesn't exist: 0 3 5 0 2
    /// gives two.
    /// </summary>
    private static int Parts(int[] columns) => columns.Where((ink, x) => ink > 0 && (x == 0 || columns[x - 1] == 0)).Count();
}
