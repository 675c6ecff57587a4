using Ostrel.Sky;

namespace Ostrel;

/// <summary>Nebulae, each first as its picture, which then opens to a body.</summary>
internal sealed class NebulaSample : DeepSkySample
{
    private const string Brightness = "_Brightness";

    protected override string Template => "Templates/DSO/Tomography";

    public override string Show(int index)
    {
        var title = base.Show(index);
        Info.IsInfoMode = true;

        // The sky dims its pictures by day; here is always night.
        Drawing!.SceneObject.Get<MeshRenderer>()?.Material?.Set(Brightness, 1);
        return title;
    }

    protected override IEnumerable<(string Name, DeepSpaceObject Object)> Choose(List<DeepSpaceObject> all) =>
        all.Where(it => it.Catalogs.M != null && ObjectsDB.GetDSONebulaInfo(it.Id) != null).Select(it => ($"M {it.Catalogs.M}", it));

    /// <summary>The body turns in the picture that its own camera takes.</summary>
    protected override void Turn(DeepSpaceSceneObject drawing, QuaternionD turn)
    {
        var (own, lie) = ((QuaternionD)drawing.SceneObject.Rotation, ServiceInitializer.Require<IDSOInfoProvider>().NebulaInfo(drawing.Dso.Id)!.BaseRotation);
        drawing.Rotate(own * lie.Inverse() * turn.Inverse() * lie);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (ServiceInitializer.Instance<IInfoState>() is { } info)
            info.IsInfoMode = false;
    }
}
