using System.Globalization;

namespace Ostrel.Sky;

/// <summary>A globular cluster as the cloud of points that belongs to its density.</summary>
public sealed class GlobularSceneObject : DeepSpaceModelSceneObject
{
    public override void LoadResources()
    {
        if (ServiceInitializer.Instance<IDSOInfoProvider>()?.GlobularInfo(Dso.Id) is { } info)
            LoadModel("Globular_" + info.ConcentrationIndex.ToString(CultureInfo.InvariantCulture));
    }
}
