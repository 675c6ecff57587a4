namespace Ostrel.Sky;

/// <summary>The Moon on the ground that all planets share, with the Earth's shadow as on any other body; <see cref="MoonSurface"/> draws ours.</summary>
public class NewMoonSurface : NewSolidSurface
{
    // After the halos behind it.
    private const int Queue = 2001;

    private readonly Material?[] _materials = new Material?[1];
    private IObjects? _objects;

    public override void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(baseBody, timeData, viewer, infoState, mainTag);
        _objects = ServiceInitializer.Instance<IObjects>();
        RegenerateShadowLut();
    }

    public override void UpdateMaterial()
    {
        base.UpdateMaterial();
        if (LoadedMaterial is not { } material)
            return;
        material.Queue = Queue;
        _materials[0] = material;

        // An enlarged Moon stands outside the shadow that its true disc is in.
        if (SolarObject.FakeSizeProgress != 0 || _objects is not { Earth: { } earth, Sun: { } sun })
            DisableShadows(_materials);
        else
            WriteShadows(earth, sun, _materials);
    }
}
