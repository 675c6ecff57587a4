using System.Globalization;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>The brightest globular cluster of each class, the densest first.</summary>
internal sealed class ClusterSample : DeepSkySample
{
    protected override string Template => "Templates/DSO/Globular";

    /// <summary>The nearer one comes, the more of its stars stand alone.</summary>
    protected override float LargestPoints => 1;

    protected override IEnumerable<(string Name, DeepSpaceObject Object)> Choose(List<DeepSpaceObject> all) =>
        all.Where(it => it.DeepSpaceType == DeepSpaceType.GlobularStarCluster)
            .Select(it => (Info: ObjectsDB.GetDSOGlobularInfo(it.Id), Object: it)).Where(it => it.Info != null)
            .GroupBy(it => it.Info!.ConcentrationIndex).OrderBy(group => group.Key)
            .Select(group => (group.Key.ToString(CultureInfo.InvariantCulture), group.First().Object));
}
