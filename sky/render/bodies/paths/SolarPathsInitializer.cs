using Ostrel.NoctovaPro;

namespace Ostrel.Initializer;

/// <summary>Settles where bodies have their pictures, before the sky builds the first one.</summary>
public sealed class SolarPathsInitializer
{
    public SolarPathsInitializer() => PathManagerTune.Init();
}
