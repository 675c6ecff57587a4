using System.Collections;
using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Puts the arrow to the chosen object into the interface.</summary>
internal static class PointerScene
{
    private const float ArrowSize = 40;
    private const float IconSize = 20;
    private const float Margin = 10;

    [Scene("Interface")]
    private static IEnumerator Build(Scene scene)
    {
        if (scene.Roots.FirstOrDefault(root => root.Get<BaseInterface>() != null) is not { } above)
            yield break;
        new SceneObject("PointerArrow", above).Add<PointerArrow>(pointer =>
        {
            (pointer.Anchor, pointer.DesignSize, pointer.MouseControl, pointer.Alpha) = ([AnchorRule.MIN_SIDE, AnchorRule.MIN_SIDE], new(ArrowSize), true, 0);
            pointer.Border = new(Margin, Margin, Margin, Margin);
            pointer.SceneObject.AddFloatingSurface(20);
            pointer.Arrow = AddPart(pointer, "Arrow", ArrowSize, top: 60);
            pointer.Icon = AddPart(pointer, "Icon", IconSize, top: 0);
        });
    }

    private static Sprite AddPart(PointerArrow pointer, string name, float size, float top) => new SceneObject(name, pointer.SceneObject).Add<Sprite>(part =>
    {
        (part.Material, part.TextureFolder, part.TextureName) = (Resources.Load<Material>("Materials/Interface/picture"), "Textures/Interface", "pointer");
        part.DesignSize = new(size);
        part.UvTop = top;
        part.UvWidth = size;
        part.UvHeight = size;
        part.UvSize = new Vector2(120, 100);
        part.ColorTag = "AccentColor";
    });
}
