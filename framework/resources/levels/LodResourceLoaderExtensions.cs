/*
 * Adds two groups of shorthands to LodResourceLoader. Those ending in WithParams pass null for
 * name and level, so that these come from the parameter records. Those with makePersistent wrap
 * the loader's method of the same name in LoadAndMakePersistent, which also gives the result to
 * LodResourceCache as a persistent resource, whether it comes inside the call or later. All of
 * them return the loader's own work, so cancelling and completion go by the same rules.
 */
namespace Ostrel;

/// <summary>Loads that are described by their parameters alone, and loads that stay for the rest of the run.</summary>
public static class LodResourceLoaderExtensions
{
    /// <summary>
    /// Name and level have to be set in meshParams, as nothing else supplies them. The source given
    /// here counts only if meshParams has none.
    /// </summary>
    public static LodResourceLoadWork<LodResource<Mesh>> EnqueueLoadMeshAsyncWithParams(
        this LodResourceLoader loader, ResourceSourceType? sourceType, LodMeshLoadParams meshParams, Action<LodResource<Mesh>?>? callback = null) =>
        loader.EnqueueLoadMeshAsync(null, null, callback, sourceType, meshParams);

    /// <summary>
    /// As for meshes, the level must be in the parameters: a texture file can't be read without
    /// one.
    /// </summary>
    public static LodResourceLoadWork<LodResource<Texture>> EnqueueLoadTextureAsyncWithParams(
        this LodResourceLoader loader, ResourceSourceType? sourceType, LodTextureLoadParams textureParams, Action<LodResource<Texture>?>? callback = null) =>
        loader.EnqueueLoadTextureAsync(null, null, callback, sourceType, textureParams);

    /// <summary>
    /// One source serves both the mesh and the textures, unless a record sets its own. The mesh
    /// doesn't borrow the material's name here: each record has to bring its name. shaderName
    /// counts only when materialParams has no shader name.
    /// </summary>
    public static LodResourceLoadWork<LodMeshAndMaterial> EnqueueLoadMeshAndMaterialAsyncWithParams(
        this LodResourceLoader loader, string shaderName, ResourceSourceType? sourceType, LodMeshLoadParams meshParams, LodMaterialLoadParams materialParams,
        Action<LodMeshAndMaterial?>? callback = null) =>
        loader.EnqueueLoadMeshAndMaterialAsync(shaderName, null, null, null, callback, sourceType, sourceType, meshParams, materialParams);

    /// <summary>
    /// The inner call leaves out makePersistent, so it binds to the loader's own method and not to
    /// this one again. With false the result is the same as calling that method directly.
    /// </summary>
    public static LodResourceLoadWork<LodResource<Mesh>> LoadMeshAsync(
        this LodResourceLoader loader, string? name, int? lod, Action<LodResource<Mesh>?>? callback,
        ResourceSourceType? sourceType, LodMeshLoadParams? loadParams, bool makePersistent) =>
        LoadAndMakePersistent(answer => loader.LoadMeshAsync(name, lod, answer, sourceType, loadParams), callback, makePersistent);

    public static LodResourceLoadWork<LodResource<Texture>> LoadTextureAsync(
        this LodResourceLoader loader, string? name, int? lod, Action<LodResource<Texture>?>? callback,
        ResourceSourceType? sourceType, LodTextureLoadParams? loadParams, bool makePersistent) =>
        LoadAndMakePersistent(answer => loader.LoadTextureAsync(name, lod, answer, sourceType, loadParams), callback, makePersistent);

    /// <summary>
    /// A template that is held already completes the work inside the call: the callback is then not
    /// called, but the template is still made persistent.
    /// </summary>
    public static LodResourceLoadWork<LodResource<Template>> LoadTemplateAsync(
        this LodResourceLoader loader, string? name, int? lod, Action<LodResource<Template>?>? callback,
        ResourceSourceType? sourceType, LodTemplateLoadParams? loadParams, bool makePersistent) =>
        LoadAndMakePersistent(answer => loader.LoadTemplateAsync(name, lod, answer, sourceType, loadParams), callback, makePersistent);

    /// <summary>
    /// Materials aren't shared, so this keeps the one made here, and the next load of the same name
    /// makes another. That one finds the textures still held.
    /// </summary>
    public static LodResourceLoadWork<LodResource<Material>> LoadMaterialAsync(
        this LodResourceLoader loader, string? shaderName, string? name, int? lod, Action<LodResource<Material>?>? callback, ResourceSourceType? sourceType,
        LodMaterialLoadParams? loadParams, bool makePersistent) =>
        LoadAndMakePersistent(answer => loader.LoadMaterialAsync(shaderName, name, lod, answer, sourceType, loadParams), callback, makePersistent);

    /// <summary>
    /// The material itself stays the caller's. What is kept is the hold on its textures, so they
    /// stay loaded after the caller has disposed the result.
    /// </summary>
    public static LodResourceLoadWork<LodResource<Material>> LoadMaterialAsync(
        this LodResourceLoader loader, Material materialToFill, string? name, int? lod,
        Action<LodResource<Material>?>? callback, ResourceSourceType? sourceType,
        LodMaterialLoadParams? loadParams, bool makePersistent) =>
        LoadAndMakePersistent(answer => loader.LoadMaterialAsync(materialToFill, name, lod, answer, sourceType, loadParams), callback, makePersistent);

    /// <summary>
    /// Nothing is kept while the load waits in the queue. If it is called off or dropped by
    /// ClearLoadQueue, it never becomes persistent.
    /// </summary>
    public static LodResourceLoadWork<LodResource<Mesh>> EnqueueLoadMeshAsync(
        this LodResourceLoader loader, string? name, int? lod, Action<LodResource<Mesh>?>? callback,
        ResourceSourceType? sourceType, LodMeshLoadParams? loadParams, bool makePersistent) =>
        LoadAndMakePersistent(answer => loader.EnqueueLoadMeshAsync(name, lod, answer, sourceType, loadParams), callback, makePersistent);

    public static LodResourceLoadWork<LodResource<Texture>> EnqueueLoadTextureAsync(
        this LodResourceLoader loader, string? name, int? lod, Action<LodResource<Texture>?>? callback,
        ResourceSourceType? sourceType, LodTextureLoadParams? loadParams, bool makePersistent) =>
        LoadAndMakePersistent(answer => loader.EnqueueLoadTextureAsync(name, lod, answer, sourceType, loadParams), callback, makePersistent);

    public static LodResourceLoadWork<LodResource<Template>> EnqueueLoadTemplateAsync(
        this LodResourceLoader loader, string? name, int? lod, Action<LodResource<Template>?>? callback,
        ResourceSourceType? sourceType, LodTemplateLoadParams? loadParams, bool makePersistent) =>
        LoadAndMakePersistent(answer => loader.EnqueueLoadTemplateAsync(name, lod, answer, sourceType, loadParams), callback, makePersistent);

    /// <summary>
    /// If all textures are held the load skips the queue and is done on return; the new material is
    /// then kept by the check after the call.
    /// </summary>
    public static LodResourceLoadWork<LodResource<Material>> EnqueueLoadMaterialAsync(
        this LodResourceLoader loader, string? shaderName, string? name, int? lod, Action<LodResource<Material>?>? callback, ResourceSourceType? sourceType,
        LodMaterialLoadParams? loadParams, bool makePersistent) =>
        LoadAndMakePersistent(answer => loader.EnqueueLoadMaterialAsync(shaderName, name, lod, answer, sourceType, loadParams), callback, makePersistent);

    public static LodResourceLoadWork<LodResource<Material>> EnqueueLoadMaterialAsync(
        this LodResourceLoader loader, Material materialToFill, string? name, int? lod,
        Action<LodResource<Material>?>? callback, ResourceSourceType? sourceType,
        LodMaterialLoadParams? loadParams, bool makePersistent) =>
        LoadAndMakePersistent(answer => loader.EnqueueLoadMaterialAsync(materialToFill, name, lod, answer, sourceType, loadParams), callback, makePersistent);

    /// <summary>What is kept has a holder of its own: the caller disposes the result as always.</summary>
    private static LodResourceLoadWork<LodResource<T>> LoadAndMakePersistent<T>(
        Func<Action<LodResource<T>?>, LodResourceLoadWork<LodResource<T>>> load, Action<LodResource<T>?>? callback, bool makePersistent) where T : class
    {
        // The loader calls this only for a result that comes later. One that is here on return is
        // handled below, so each result is made persistent once.
        var work = load(resource =>
        {
            // Stands before the callback, which may dispose the result at once: the resource needs
            // its second holder by then.
            if (makePersistent)
                LodResourceCache.AddPersistentResource(resource);
            callback?.Invoke(resource);
        });
        // The caller's callback isn't called on this path; as with the loader's own methods, the
        // caller reads LoadedResource from the returned work.
        if (work.IsCompleted && makePersistent)
            LodResourceCache.AddPersistentResource(work.LoadedResource);
        return work;
    }
}
