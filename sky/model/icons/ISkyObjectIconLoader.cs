namespace Ostrel.Sky;

public interface ISkyObjectIconLoader
{
    /// <summary>The picture that stands for an object in lists; none where its kind has none.</summary>
    Texture? Icon(SkyObject? skyObject);
}
