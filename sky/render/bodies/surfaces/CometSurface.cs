/*
 * Once the base has configured the loader, passes Take a path built from the body's
 * TypeIdentifier.
 */
namespace Ostrel.Sky;

/// <summary>The nucleus of a comet.</summary>
public class CometSurface : SmallSurface
{
    public override void ConfigureLoader()
    {
        base.ConfigureLoader();
        Take(Path.Combine(PathManager.CometSurfacePathPrefix?.Invoke() ?? "", SolarObject.TypeIdentifier ?? "", "Default"), Source);
    }
}
