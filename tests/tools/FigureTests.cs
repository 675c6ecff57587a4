using System.Numerics;
using Ostrel.Content;
using Xunit;

namespace Ostrel.Tests;

public sealed class FigureTests
{
    // Of the half side of the picture.
    private const float Slack = 0.02f;

    private static readonly string _package = Packages.Folder("d3-celestial");
    private static readonly Dictionary<string, FigureFrame> _frames = Figures.Frames(_package);

    [Fact]
    public void Every_star_of_the_lines_lies_in_its_figure()
    {
        var clear = new List<string>();
        foreach (var (id, lines) in Figures.Lines(_package))
        {
            var bodies = Drawing(id).Parts.Select(part => part.Body).Where(body => !body.IsEmpty).ToList();
            foreach (var (ra, dec) in lines.SelectMany(line => line).Distinct())
            {
                var place = _frames[id].Place((ra + 360) % 360 / 15, dec);
                var distance = bodies.Min(body => body.Distance(place));
                if (distance > Slack)
                    clear.Add($"{id}: the star at {ra:0.00}, {dec:0.00} ({place.X * 100:0}, {place.Y * 100:0} in the drawing) stands {distance:0.000} away");
            }
        }
        Assert.Empty(clear);
    }

    /// <summary>Seen whole, small and huge figures are as clear as Orion.</summary>
    [Theory]
    [InlineData("Ori")]
    [InlineData("And")]
    [InlineData("Hyi")]
    [InlineData("Ser")]
    [InlineData("Hya")]
    public void Lines_are_drawn_at_full_strength(string id)
    {
        var painter = FigureStep.Paint(id, _frames[id], out var size);
        var bodies = Drawing(id).Parts.Select(part => part.Body).Where(body => !body.IsEmpty).ToList();

        // Where the pen goes round the whole figure, whatever lies inside.
        var (light, places) = (0f, 0);
        for (var i = 0; i < size * size; i += 3)
        {
            var place = new Vector2((((i % size) + 0.5f) * 2 / size) - 1, (((i / size) + 0.5f) * 2 / size) - 1);
            if (painter.Lines[i] == 0 || MathF.Abs(bodies.Min(body => body.Distance(place))) > 1f / size)
                continue;
            light += painter.Lines[i];
            places++;
        }
        Assert.InRange(light / places, 0.95f, 1);
    }

    /// <summary>All silhouettes on one sheet, for people to look at: each is known without its name.</summary>
    [Fact]
    public void All_figures_fit_on_a_sheet()
    {
        const int Side = 150, Columns = 11;
        var ids = _frames.Keys.Order(StringComparer.Ordinal).ToArray();
        Assert.Equal(88, ids.Length);
        using var sheet = new Texture(Side * Columns, Side * (ids.Length / Columns), PixelFormat.R8) { IsData = true };
        Parallel.For(0, ids.Length, i =>
        {
            var light = FigureStep.Paint(ids[i], Side, fineness: 1).Body;
            var corner = (((ids.Length - 1 - i) / Columns) * Side * sheet.Width) + (i % Columns * Side);
            var covered = 0;
            for (var p = 0; p < light.Length; p++)
            {
                sheet.Pixels()[corner + (p / Side * sheet.Width) + (p % Side)] = (byte)(255 * Math.Clamp(light[p], 0, 1));
                covered += light[p] > 0.1f ? 1 : 0;
            }
            Assert.True(covered > light.Length / 50, $"{ids[i]} is hardly there");
        });
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, "figures.png"), sheet.Encode(PictureFormat.Png));
    }

    private static FigureDrawing Drawing(string id) => FigureDrawing.Read(FigureStep.DrawingOf(id));
}
