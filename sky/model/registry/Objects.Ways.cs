using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Core;

// The ways of small bodies, which the planets bend: worked out beside the running sky and then exchanged within some frames.
public sealed partial class Objects
{
    // The search and what the user opens first come before them.
    private const float SecondsAfterStart = 2;

    /// <summary>So many bodies get their new ways in one frame: all at once they would hold up the picture.</summary>
    public const int WaysInAFrame = 200;

    private readonly BentWays _ways = new();
    private bool _isBending, _hasNewElements;

    /// <summary>Follows new elements as soon as their ways are worked out, in some seconds.</summary>
    public void BendWaysSoon()
    {
        _hasNewElements = _isBending;
        if (_isBending)
            return;
        _isBending = true;
        ModestWork.Start("ways", () =>
        {
            List<Ostrel.Sky.Data.SkyObject> changed = [];
            try
            {
                changed = RenewWays();
            }
            catch (Exception e)
            {
                Log.Error($"Small bodies stay on their old orbits: {e}");
            }

            Dispatcher.Add(() =>
            {
                _isBending = false;
                Dispatcher.Instance?.Run(TakeWaysInTurn(changed));
                if (_hasNewElements)
                    BendWaysSoon();
            });
        });
    }

    /// <summary>The part that takes long, for any thread but one at a time.</summary>
    /// <returns>Whose ways are new.</returns>
    public List<Ostrel.Sky.Data.SkyObject> RenewWays() => _ways.Renew(
        ((SkyObjectType[])[SkyObjectType.Asteroid, SkyObjectType.Dwarf, SkyObjectType.Comet]).SelectMany(_provider.Get<Ostrel.Sky.Data.SkyObject>));

    /// <summary>Sets these bodies on their new ways, and tells everybody who remembers where they were.</summary>
    public void TakeWays(IReadOnlyCollection<Ostrel.Sky.Data.SkyObject> changed)
    {
        foreach (var kind in changed.GroupBy(static record => record.Type))
        {
            var bodies = new List<SkyObject>();
            foreach (var record in kind)
            {
                if (SkyObject(record.Type, record.Id) is not SmallSolarObject body || Sun == null || _ways.Of(record) is not { } way)
                    continue;
                body.Bend(way, SolarConstructor.BentBodyMath(record.Type, way, Sun.Orbits[0].BodyMath));
                bodies.Add(body);
            }
            Raise(kind.Key, bodies);
        }
    }

    private System.Collections.IEnumerator TakeWaysInTurn(List<Ostrel.Sky.Data.SkyObject> changed)
    {
        foreach (var some in changed.Chunk(WaysInAFrame))
        {
            TakeWays(some);
            yield return null;
        }
    }

    private System.Collections.IEnumerator BendWaysAfterStart()
    {
        while (SkyCoreBase.Viewer == null)
            yield return null;
        yield return Wait.RealSeconds(SecondsAfterStart);
        BendWaysSoon();
    }
}
