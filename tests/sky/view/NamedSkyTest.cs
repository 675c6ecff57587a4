using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The names over Greenwich on a winter evening.</summary>
public abstract class NamedSkyTest : IClassFixture<SharedSky>, IDisposable
{
    protected const double Evening = 2460688.347222;
    protected const int Sirius = 32349, Rigel = 24436, Betelgeuse = 27989;

    private protected readonly RunningSky _sky;
    protected readonly CaptionsScript _captions;

    protected NamedSkyTest(SharedSky shared)
    {
        _sky = shared.Begin(Evening, draw: true);
        _captions = SceneObject.FindAny<CaptionsScript>()!;
        _sky.Look(150, 30);
    }

    public void Dispose() => _sky.End();

    /// <summary>Until all names have found their places.</summary>
    protected void Follow(Ostrel.Sky.SkyObject body, double jd, float fieldOfView)
    {
        _sky.Core.TimeProvider.Jd = jd;
        for (var i = 0; i < 150; i++)
        {
            _sky.Viewer.UniversalFieldOfView = fieldOfView;
            _sky.Viewer.LookAt(body.GetDirection(_sky.Viewer, jd, _sky.Core.Navigator));
            _sky.Stage.Step();
        }
    }

    protected SkyObjectCaption? Name(SkyObjectType type, int id) => Names().Find(it => (it.CaptionedObject.type, it.CaptionedObject.id) == (type, id));

    /// <summary>All that are seen.</summary>
    protected List<SkyObjectCaption> Names()
    {
        var all = new List<SkyObjectCaption>();
        _captions.SceneObject.All(all, inactive: false);
        return all;
    }
}
