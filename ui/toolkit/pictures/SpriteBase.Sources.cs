namespace Ostrel;

// Where the picture comes from, and when a change takes effect: at once, or with the next layout, which knows the scale.
public abstract partial class SpriteBase
{
    private const string Materials = "Materials/Interface";
    private const string Textures = "Textures/Interface";

    private static readonly PropertyId _mainTex = "_MainTex";

    private bool _sharedMaterialAvailable = true;
    private bool _textureDirty;
    private bool _materialDirty;
    private Texture? _optionalTexture;

    // The texture was found by its name, not given: at another density it is another one.
    private bool _isTextureNamed;
    private float _loadedFor;

    /// <summary>Usually shared by many sprites.</summary>
    public Material? Material { get; set; }

    public string? TextureName { get; set; }
    public string? TextureFolder { get; set; }

    /// <summary>The sprite's own texture, given or by name; null while it shows that of its material.</summary>
    public Texture? OptionalTexture
    {
        get => _optionalTexture ?? (HasName ? DensityVariants.AppropriateResource<Texture>(TextureName, TextureFolder, PixelScale, out _) : null);
        set => _optionalTexture = value;
    }

    /// <summary>What it shows a part of.</summary>
    public Texture? RealTex => OptionalTexture ?? ActualMaterial?.Texture(_mainTex);

    /// <summary>The shared one as long as nothing about it had to change.</summary>
    public Material? ActualMaterial => _sharedMaterialAvailable ? Renderer?.SharedMaterial : Renderer?.Material;

    // At a scale that follows the parent the density isn't known before the layout.
    private bool IsScaleKnown => RelativeScale != RelativeScale.as_parent;
    private bool HasName => !string.IsNullOrEmpty(TextureName) && !string.IsNullOrEmpty(TextureFolder);

    /// <summary>True when it is shown already. Without <paramref name="sync"/> that is so where the scale is known.</summary>
    public bool SetMaterial(Material? material, bool? sync = null)
    {
        this.Material = material;
        if (sync ?? IsScaleKnown)
        {
            var isSet = SetMaterialSync(material);
            return sync == true || isSet;
        }

        _textureDirty = _materialDirty = true;
        return false;
    }

    public bool SetTexture(Texture? texture, bool? sync = null)
    {
        _sharedMaterialAvailable = false;
        (_optionalTexture, _isTextureNamed) = (texture, false);
        CheckMesh();
        if (sync ?? IsScaleKnown)
            return SetTextureSync(texture);
        _textureDirty = true;
        return false;
    }

    public bool SetTexture(string? folder, string? name)
    {
        _sharedMaterialAvailable = false;
        CheckMesh();
        if (IsScaleKnown)
            return SetTextureSync(folder, name);
        SetTextureAsync(folder, name);
        return false;
    }

    /// <summary>For the next layout.</summary>
    public void SetTextureAsync(string? folder, string? name) => (TextureFolder, TextureName, _optionalTexture, _textureDirty) = (folder, name, null, true);

    /// <summary>For the next layout.</summary>
    public void SetTextureAsync(Texture? texture) => (_optionalTexture, _isTextureNamed, _textureDirty) = (texture, false, true);

    /// <summary>For the next layout.</summary>
    public void SetMaterialAsync(Material? material) => (this.Material, _textureDirty, _materialDirty) = (material, true, true);

    public bool SetMaterialSync(Material? material)
    {
        CheckMesh();
        if (Variant(material) is not { } variant)
            return false;

        // A texture of its own has to go into the new material too.
        _textureDirty = _optionalTexture != null;
        Renderer!.SharedMaterial = variant;
        _materialDirty = false;
        UpdateMesh();
        UpdateColors();
        return true;
    }

    public bool SetTextureSync(Texture? texture)
    {
        if (OwnMaterial() == null || texture == null)
            return false;
        var scale = 1f;
        var variant = DensityVariants.AppropriateResource(texture, texture.Name, Textures, PixelScale, ref scale);
        UvScale = scale;
        return Show(variant);
    }

    public bool SetTextureSync(string? folder, string? name)
    {
        _sharedMaterialAvailable = false;
        CheckMesh();
        (TextureFolder, TextureName) = (folder, name);
        Renderer!.SharedMaterial ??= Material;
        return LoadNamedTexture() && Renderer.SharedMaterial != null && Show(_optionalTexture);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (Material != null)
            SetMaterial(Material);
        if (_optionalTexture != null)
            SetTexture(_optionalTexture);
        else if (HasName)
            SetTexture(TextureFolder, TextureName);
    }

    private void ApplyChanges()
    {
        if (_loadedFor != PixelScale)
        {
            // The window has come to a screen of another density.
            if (_loadedFor != 0)
                (_materialDirty, _textureDirty) = (Material != null, _optionalTexture != null);
            if (_isTextureNamed)
                _optionalTexture = null;
            _loadedFor = PixelScale;
        }

        if (_optionalTexture == null && HasName && LoadNamedTexture())
            _textureDirty = true;
        if (_materialDirty && SetMaterialSync(Material))
            _materialDirty = false;
        if (_textureDirty && SetTextureOfLayout())
            _textureDirty = false;
    }

    // A named one has its density already.
    private bool SetTextureOfLayout()
    {
        if (_optionalTexture == null)
            return Material != null;
        if (!_isTextureNamed)
            return SetTextureSync(_optionalTexture);
        return OwnMaterial() != null && Show(_optionalTexture);
    }

    private bool LoadNamedTexture()
    {
        _optionalTexture = DensityVariants.AppropriateResource<Texture>(TextureName, TextureFolder, PixelScale, out var scale);
        _isTextureNamed = _optionalTexture != null;
        if (_isTextureNamed)
            UvScale = scale;
        return _isTextureNamed;
    }

    /// <summary>The material for this sprite alone; null when it has none yet.</summary>
    protected Material? OwnMaterial()
    {
        _sharedMaterialAvailable = false;
        CheckMesh();
        Renderer!.SharedMaterial ??= Variant(Material);
        return Renderer.Material;
    }

    private Material? Variant(Material? origin)
    {
        var scale = 1f;
        var variant = DensityVariants.AppropriateResource(origin, origin?.Name, Materials, PixelScale, ref scale);
        UvScale = scale;
        return variant;
    }

    private bool Show(Texture? texture)
    {
        Renderer!.Material!.Set(_mainTex, texture);
        UpdateMesh();
        UpdateColors();
        return true;
    }
}
