namespace Ostrel.Sky;

/// <summary>The model of a flying object that nobody has identified.</summary>
public class UFOSurface : TemplateSurface
{
    public override void ConfigureLoader()
    {
        if (Loader is TemplateResourceLoaderObject loader)
            (loader.LoadingComplete, loader.SourcePath) =
                (LoadingComplete, $"{PathManager.UFOSurfacePathPrefix?.Invoke()}/{SolarObject.TypeIdentifier}/{ModelName.Plain(SolarObject.Name)}");
    }
}
