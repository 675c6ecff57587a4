/*
 * Starts a drawn sky at a fixed moment for each test case, and ends it in Dispose before the next
 * case takes over the class's one SharedSky. Derived tests steer it with Follow and then read the
 * captions through Name or Names.
 */
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The names over Greenwich on a winter evening.</summary>
public abstract class NamedSkyTest : IClassFixture<SharedSky>, IDisposable
{
    /// <summary>
    /// Julian days turn at noon, so .347222 is 20:20 UT.
    /// </summary>
    protected const double Evening = 2460688.347222;
    protected const int Sirius = 32349, Rigel = 24436, Betelgeuse = 27989;

    private protected readonly RunningSky Sky;
    protected readonly CaptionsScript Captions;

    protected NamedSkyTest(SharedSky shared)
    {
        Sky = shared.Begin(Evening, draw: true);
        Captions = SceneObject.FindAny<CaptionsScript>()!;
        Sky.Look(150, 30);
    }

    public void Dispose() => Sky.End();

    /// <summary>Until all names have found their places.</summary>
    protected void Follow(Ostrel.Sky.SkyObject body, double jd, float fieldOfView)
    {
        Sky.Core.TimeProvider.Jd = jd;
        for (var i = 0; i < 150; i++)
        {
            // Field and direction are set again before each of the 150 frames, which holds the
            // body in view while the names settle.
            Sky.Viewer.UniversalFieldOfView = fieldOfView;
            Sky.Viewer.LookAt(body.GetDirection(Sky.Viewer, jd, Sky.Core.Navigator));
            Sky.Stage.Step();
        }
    }

    /// <summary>
    /// Null if no active caption has this type and id.
    /// </summary>
    protected SkyObjectCaption? Name(SkyObjectType type, int id) => Names().Find(it => (it.CaptionedObject.Type, it.CaptionedObject.Id) == (type, id));

    /// <summary>All that are seen.</summary>
    protected List<SkyObjectCaption> Names()
    {
        var all = new List<SkyObjectCaption>();
        Captions.SceneObject.All(all, inactive: false);
        return all;
    }
}
