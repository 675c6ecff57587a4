/*
 * Builds materials with their textures, and pairs of a mesh and a material. FillMaterial merges
 * arguments into one parameter record, and LoadMaterial or LoadBoth is passed to Begin, which
 * starts at once, or to Enqueue, which waits for its turn. LoadMaterial goes through the texture
 * names one by one: Find gets the texture, SendAhead moves it to the driver in portions,
 * SetTexture puts it in place, and only then comes the next name. The finished material holds the
 * textures it took, and _madeMaterials tells which materials are the loader's to dispose.
 */
using System.Numerics;

namespace Ostrel;

// Materials are made anew for each holder; only their textures are shared.
public sealed partial class LodResourceLoader
{
    // The driver takes so much within 2 ms.
    private const int BytesInFrame = 2_000_000;

    // A work that is still running when the program ends can't free what it has made.
    private static readonly HashSet<Material> _madeMaterials = [];

    /// <summary>
    /// Makes a new material, unless the parameters bring one to fill. The answer is null when there
    /// is no shader name or Shader.Find knows none by it; missing textures don't make it fail.
    /// </summary>
    public LodResourceLoadWork<LodResource<Material>> LoadMaterialAsync(
        string? shaderName, string? name, int? lod, Action<LodResource<Material>?>? callback = null,
        ResourceSourceType? sourceType = null, LodMaterialLoadParams? loadParams = null)
    {
        var wanted = FillMaterial(shaderName, null, name, lod, sourceType, loadParams);
        // The work goes in twice: as what is asked about a cancel, and through AddDependency as
        // what disposes the half-made material on one. Completing the work drops its dependencies,
        // so a later Cancel doesn't touch a delivered material.
        return Begin<LodResource<Material>>(callback, (work, done) => LoadMaterial(wanted, work, work.AddDependency, done));
    }

    /// <summary>
    /// Fills a material that the caller made and keeps: disposing the result lets go of the
    /// textures only.
    /// </summary>
    public LodResourceLoadWork<LodResource<Material>> LoadMaterialAsync(
        Material materialToFill, string? name, int? lod, Action<LodResource<Material>?>? callback = null,
        ResourceSourceType? sourceType = null, LodMaterialLoadParams? loadParams = null)
    {
        var wanted = FillMaterial(null, materialToFill, name, lod, sourceType, loadParams);
        return Begin<LodResource<Material>>(callback, (work, done) => LoadMaterial(wanted, work, work.AddDependency, done));
    }

    /// <summary>Waits in the queue unless all textures are held by somebody.</summary>
    public LodResourceLoadWork<LodResource<Material>> EnqueueLoadMaterialAsync(
        string? shaderName, string? name, int? lod, Action<LodResource<Material>?>? callback = null,
        ResourceSourceType? sourceType = null, LodMaterialLoadParams? loadParams = null) =>
        EnqueueLoadMaterial(FillMaterial(shaderName, null, name, lod, sourceType, loadParams), callback);

    /// <summary>
    /// The material is written to when the turn comes, perhaps frames later, so it has to live
    /// until the work is completed or called off.
    /// </summary>
    public LodResourceLoadWork<LodResource<Material>> EnqueueLoadMaterialAsync(
        Material materialToFill, string? name, int? lod, Action<LodResource<Material>?>? callback = null,
        ResourceSourceType? sourceType = null, LodMaterialLoadParams? loadParams = null) =>
        EnqueueLoadMaterial(FillMaterial(null, materialToFill, name, lod, sourceType, loadParams), callback);

    /// <summary>Gives both or nothing.</summary>
    /// <param name="optionalMeshName">The name when empty.</param>
    public LodResourceLoadWork<LodMeshAndMaterial> LoadMeshAndMaterialAsync(
        string? shaderName, string? name, string? optionalMeshName, int? lod, Action<LodMeshAndMaterial?>? callback = null,
        ResourceSourceType? meshSourceType = null, ResourceSourceType? materialTextureSourceType = null,
        LodMeshLoadParams? meshParams = null, LodMaterialLoadParams? materialParams = null) =>
        LoadMeshAndMaterialAsync(
            Fill(meshParams, string.IsNullOrEmpty(optionalMeshName) ? name : optionalMeshName, lod, meshSourceType),
            FillMaterial(shaderName, null, name, lod, materialTextureSourceType, materialParams),
            callback);

    /// <summary>
    /// Uses both records as they are, without a copy or completion from arguments. LoadMaterial
    /// reads its record again for each texture, so the caller must not change it while the load
    /// runs.
    /// </summary>
    public LodResourceLoadWork<LodMeshAndMaterial> LoadMeshAndMaterialAsync(LodMeshLoadParams mesh,
        LodMaterialLoadParams material, Action<LodMeshAndMaterial?>? callback = null) =>
        Begin<LodMeshAndMaterial>(callback, (work, done) => LoadBoth(mesh, material, work, done));

    /// <summary>
    /// Goes to the queue even when mesh and textures are held already; the cache isn't asked first,
    /// as it is for a material alone.
    /// </summary>
    public LodResourceLoadWork<LodMeshAndMaterial> EnqueueLoadMeshAndMaterialAsync(
        string? shaderName, string? name, string? optionalMeshName, int? lod, Action<LodMeshAndMaterial?>? callback = null,
        ResourceSourceType? meshSourceType = null, ResourceSourceType? materialTextureSourceType = null,
        LodMeshLoadParams? meshParams = null, LodMaterialLoadParams? materialParams = null)
    {
        // With name "rock" and no mesh name the mesh is "rock" too; with "rock_low" only the mesh
        // changes and the textures still go by "rock". A name set in meshParams goes before both.
        var mesh = Fill(meshParams, string.IsNullOrEmpty(optionalMeshName) ? name : optionalMeshName, lod, meshSourceType);
        var material = FillMaterial(shaderName, null, name, lod, materialTextureSourceType, materialParams);
        // Mesh and material share one turn, so the next in the queue doesn't begin between them.
        return Enqueue<LodMeshAndMaterial>(callback, (work, done) => LoadBoth(mesh, material, work, done));
    }

    private static LodMaterialLoadParams FillMaterial(
        string? shaderName, Material? materialToFill, string? name, int? lod, ResourceSourceType? sourceType, LodMaterialLoadParams? given)
    {
        var filled = Fill(given, name, lod, sourceType);
        if (string.IsNullOrEmpty(filled.ShaderName))
            filled.ShaderName = shaderName;
        // If a shader name is set as well, the material to fill wins: LoadMaterial then doesn't
        // look for the shader.
        filled.MaterialToFill ??= materialToFill;
        return filled;
    }

    private LodResourceLoadWork<LodResource<Material>> EnqueueLoadMaterial(LodMaterialLoadParams wanted, Action<LodResource<Material>?>? callback)
    {
        // No material exists yet when a new one is wanted, so the shader has to tell which texture
        // properties there are.
        var shader = wanted.MaterialToFill == null && !string.IsNullOrEmpty(wanted.ShaderName) ? Shader.Find(wanted.ShaderName) : null;
        // All is true for an empty list. A shader that isn't found has no properties, so such a
        // load skips the queue and answers null at once.
        var isReady = TextureNames(wanted, property => wanted.MaterialToFill?.Has(property) ?? shader?.Has(property) ?? false)
            .All(texture => LodResourceCache.HasResource<Texture>(TextureParams(wanted, texture).Name, wanted.Lod));
        return isReady
            ? Begin<LodResource<Material>>(callback, (work, done) => LoadMaterial(wanted, work, work.AddDependency, done))
            : Enqueue<LodResource<Material>>(callback, (work, done) => LoadMaterial(wanted, work, work.AddDependency, done));
    }

    /// <summary>Loads the textures one after the other. One that is missing leaves its property unset.</summary>
    /// <param name="whenCanceled">Takes what ends the unfinished material when the work is called off.</param>
    private void LoadMaterial(LodMaterialLoadParams wanted, ICancelable work, Action<ICancelable> whenCanceled, Action<LodResource<Material>?> done)
    {
        var shader = wanted.MaterialToFill == null && !string.IsNullOrEmpty(wanted.ShaderName) ? Shader.Find(wanted.ShaderName) : null;
        if (wanted.MaterialToFill == null && shader == null)
        {
            done(null);
            return;
        }

        var material = wanted.MaterialToFill ?? new Material(shader);
        // Being in this set marks the material as the loader's own; one that came from the caller
        // is left out.
        if (wanted.MaterialToFill == null)
            _madeMaterials.Add(material);
        // The release action below sees this list as it grows, so disposing halfway frees just the
        // textures taken so far.
        var textures = new List<LodResource<Texture>>();
        var result = new LodResource<Material>(new LodAsset<Material>(material, wanted.Name, wanted.Lod, () =>
        {
            foreach (var texture in textures)
                texture.Dispose();
            // Remove succeeds once, and only for a material made here. After a reset has emptied
            // the set, a late Dispose doesn't dispose the material again.
            if (_madeMaterials.Remove(material))
                material.Dispose();
        }));
        // Has to stand before the first texture is asked for, since the work may be called off at
        // any step from there on.
        whenCanceled(new CallActionCancelable(result.Dispose));
        var names = TextureNames(wanted, material.Has).GetEnumerator();
        Next();

        void Next()
        {
            // The end of the names is success, whatever was found: of three textures with the
            // second missing, the first and third are set and the material is delivered.
            if (!names.MoveNext())
            {
                done(result);
                return;
            }

            var property = LodResourceLoaderHelper.GetShaderTextureName(names.Current);
            var its = TextureParams(wanted, names.Current);
            Find<Texture>(its, work, texture =>
            {
                // The cancel has already disposed the result with its list. A texture added now
                // would never be let go, so it is released here, and nothing is answered.
                if (work.IsCanceled)
                {
                    texture?.Dispose();
                    return;
                }

                if (texture == null)
                {
                    Next();
                    return;
                }

                // Listed before it is sent, so that a cancel between two portions releases it too.
                textures.Add(texture);
                SendAhead(texture.Asset, () =>
                {
                    // TextureParams keeps the runtime type of the record, so the cast gets offset
                    // and scale back. For plain texture parameters it gives null and the Helper's
                    // defaults count.
                    SetTexture(material, property, texture.Asset, its as LodMaterialTextureLoadParams);
                    Next();
                });
            });
        }

        void SendAhead(Texture? texture, Action then)
        {
            if (work.IsCanceled)
                return;
            // Only false means that more is to be sent: if it comes twice, the texture is set at
            // the third try. A null texture counts as sent.
            if (texture?.SendAhead(BytesInFrame) != false)
                then();
            else
                Dispatcher.Add(() => SendAhead(texture, then));
        }
    }

    private void LoadBoth(LodMeshLoadParams meshParams, LodMaterialLoadParams materialParams,
        LodResourceLoadWork<LodMeshAndMaterial> work, Action<LodMeshAndMaterial?> done)
    {
        LodResource<Mesh>? mesh = null;
        LodResource<Material>? material = null;
        // Set to 2 before either load starts, because a held mesh answers inside the call: it
        // brings the count to 1 and waits, and the material brings it to 0.
        var missing = 2;
        Find<Mesh>(meshParams, work, loaded =>
        {
            mesh = loaded;
            // Keeps the mesh from leaking when the work is called off while the material is still
            // loading.
            if (loaded != null)
                work.AddDependency(new CallActionCancelable(loaded.Dispose));
            Finish();
        });
        LoadMaterial(materialParams, work, work.AddDependency, loaded =>
        {
            material = loaded;
            Finish();
        });

        void Finish()
        {
            // After a cancel the material may never answer, so a mesh that comes then doesn't wait
            // for it and is disposed below.
            if (--missing > 0 && !work.IsCanceled)
                return;
            if (mesh != null && material != null)
            {
                done(new LodMeshAndMaterial(mesh, material));
                return;
            }

            mesh?.Dispose();
            material?.Dispose();
            done(null);
        }
    }

    /// <summary>
    /// An empty list counts as none and gives the Helper's names. Names whose property is absent
    /// are passed over, so no source is searched for them.
    /// </summary>
    private IEnumerable<string> TextureNames(LodMaterialLoadParams wanted, Func<PropertyId, bool> has) =>
        (wanted.MaterialTextureNames is { Count: > 0 } own ? own : Helper.MaterialTextureNames)
            .Where(name => has(LodResourceLoaderHelper.GetShaderTextureName(name)));

    /// <summary>
    /// What is set for this one texture goes before the material's level and source. Fill copies
    /// the record, so the caller's dictionary entry stays as it was.
    /// </summary>
    private static LodTextureLoadParams TextureParams(LodMaterialLoadParams wanted, string textureName) =>
        Fill(wanted.MaterialTextureNameToParams?.GetValueOrDefault(textureName) ?? new LodMaterialTextureLoadParams(),
            LodResourceLoaderHelper.CombineMaterialTextureName(wanted.Name ?? "", textureName), wanted.Lod, wanted.SourceType);

    /// <summary>
    /// Offset and scale are written only if the texture's parameters or the Helper give one;
    /// otherwise a filled material keeps its own.
    /// </summary>
    private void SetTexture(Material material, PropertyId property, Texture? texture, LodMaterialTextureLoadParams? its)
    {
        material.Set(property, texture);
        if ((its?.TextureOffset ?? Helper.DefaultMaterialTextureOffset) is Vector2 offset)
            material.SetOffset(property, offset);
        if ((its?.TextureScale ?? Helper.DefaultMaterialTextureScale) is Vector2 scale)
            material.SetScale(property, scale);
    }
}
