namespace Ostrel;

/// <summary>Where a resource comes from. The sources that are files serve textures only.</summary>
public enum ResourceSourceType
{
    /// <summary>The program's built-in resources, by path.</summary>
    EngineResource,

    /// <summary>A texture file that is shipped.</summary>
    StreamingAssetsFile,

    /// <summary>A bundle that is shipped.</summary>
    StreamingAssetsAssetBundle,

    /// <summary>A texture file that the content server has, kept in the user's folder.</summary>
    DownloadableFile,

    /// <summary>A bundle that the content server has, kept in the user's folder.</summary>
    DownloadableAssetBundle,

    /// <summary>A texture file in the user's folder.</summary>
    LocalFile,

    /// <summary>A bundle in the user's folder.</summary>
    LocalAssetBundle,
}
