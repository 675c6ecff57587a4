using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Figures, lines and borders over Greenwich on a winter evening, when Orion stands in the south-east.</summary>
public sealed class ConstellationTests : IDisposable
{
    private const double Evening = 2460688.347222;

    private readonly RunningSky _sky = new(Evening, draw: true);

    public void Dispose() => _sky.Dispose();

    private Constellation Find(string name) => _sky.Objects.SkyObjects<Constellation>(SkyObjectType.Constellation).First(it => it.name == name);

    private void Look(double azimuth, double altitude)
    {
        var (sinA, cosA) = Math.SinCos(double.DegreesToRadians(azimuth));
        var (sinH, cosH) = Math.SinCos(double.DegreesToRadians(altitude));
        _sky.Viewer.LookAt(_sky.Core.Navigator.LookRotation(Evening) * new Vector3D(sinA * cosH, sinH, cosA * cosH));
    }

    private Texture Picture(string name)
    {
        var picture = _sky.Stage.Picture();
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder) File.WriteAllBytes(Path.Combine(folder, name + ".png"), picture.Encode(PictureFormat.Png));
        return picture;
    }

    [Fact]
    public void Look_at_it()
    {
        Look(150, 30);
        _sky.Stage.Step(200);
        Picture("nearest");
        _sky.Settings.ConstellationVisible.Value = ConstellationVisibility.All;
        _sky.Settings.ConstellationBoundaryVisible.Value = true;
        _sky.Stage.Step(300);
        Picture("all");
        _sky.Selected = Find("Ori");
        _sky.Stage.Step(40);
        Picture("chosen-early");
        _sky.Stage.Step(300);
        Picture("chosen");
    }
}
