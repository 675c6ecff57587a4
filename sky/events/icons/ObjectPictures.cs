namespace Ostrel.Sky;

/// <summary>Pictures of the sky on the surfaces of the interface.</summary>
public static class ObjectPictures
{
    private const string Usual = "Materials/Interface/picture";
    private const string Light = "Materials/Interface/light";

    /// <param name="isLight">It shines on black, as those of deep-sky objects do, and so has no edge.</param>
    public static void ShowPicture(this Sprite sprite, Texture picture, bool isLight)
    {
        sprite.SetMaterial(Resources.Load<Material>(isLight ? Light : Usual));
        (sprite.UvLeft, sprite.UvTop, sprite.UvWidth, sprite.UvHeight) = (0, 0, picture.Width, picture.Height);
        sprite.SetTexture(picture);
    }

    [Resource(Light)]
    private static Material LightMaterial() => new(Shader.Find("sprite+LIGHT"));
}
