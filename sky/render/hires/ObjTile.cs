namespace Ostrel.Sky.HiRes;

/// <summary>One square of a face with its own material. Until its pictures arrive it shows its part of those of the tile above.</summary>
/// <remarks>Used again and again: <see cref="Init"/> gives it an address, <see cref="CleanData"/> takes it away.</remarks>
public sealed class ObjTile
{
    private static readonly PropertyId TileId = "_Tile";
    private static readonly PropertyId[] NoPictures = [];

    private readonly ObjTile?[] childTileList = new ObjTile?[4];
    private Texture2DWithCounter?[] texList = [];
    private ObjTile? parentTile;

    public SimpleTile Address { get; private set; }
    public int level => Address.level;
    public Obj parentObj { get; private set; } = null!;
    public Material mat { get; } = new((Shader?)null) { Name = "tile" };

    /// <summary>It has an address on its face.</summary>
    public bool IsShown { get; private set; }

    /// <summary>Wanted by the pass that runs.</summary>
    public bool active { get; private set; }

    /// <summary>By column and row, each even or odd.</summary>
    public IReadOnlyList<ObjTile?> Children => childTileList;

    public void Init(SimpleTile address, Obj pObj, ObjTile? pTile)
    {
        (Address, parentObj, parentTile, IsShown) = (address, pObj, pTile, true);
        if (texList.Length != pObj.texTypeList.Length)
            texList = new Texture2DWithCounter?[pObj.texTypeList.Length];
        if (pTile != null)
            pTile.childTileList[Slot] = this;
        SetActive(true);
        for (var i = 0; i < texList.Length; i++)
        {
            UpdateTextureFromParentTile(i);
            pObj.RequestTexture(this, i);
        }
    }

    /// <summary>Gives back the pictures, and ends all tiles below.</summary>
    public void CleanData()
    {
        IsShown = false;
        for (var i = 0; i < texList.Length; i++)
        {
            texList[i]?.RemoveReference();
            texList[i] = null;
            mat.Set(parentObj.texTypeList[i], (Texture?)null);
        }

        if (parentTile != null)
            parentTile.childTileList[Slot] = null;
        for (var slot = 0; slot < childTileList.Length; slot++)
        {
            if (childTileList[slot] is { } child)
                parentObj.RemoveTileImmediately(child);
        }
    }

    /// <summary>What is wanted needs all tiles above it.</summary>
    public void SetActive(bool val)
    {
        active = val;
        for (var above = parentTile; val && above is { active: false }; above = above.parentTile)
            above.active = true;
    }

    public Texture2DWithCounter? Picture(int texType) => texList[texType];

    public void SetOwnTexture(Texture tex, int index)
    {
        (tex.Name, tex.Wrap) = ("tile", Wrap.Clamp);
        texList[index]?.RemoveReference();
        texList[index] = new Texture2DWithCounter(tex, Address);
        UpdateChildrenTextures(index);
    }

    /// <summary>Makes it look like the ordinary surface, but for its finer picture.</summary>
    /// <param name="surface">As that one is drawn now.</param>
    /// <param name="shader">The same with tiles.</param>
    /// <param name="finest">From this level on tiles are as fine as the map of the globe, which serves until then.</param>
    public void Follow(Material surface, Shader shader, int finest)
    {
        var isFine = texList[0] is { } picture && picture.level >= finest;
        var names = parentObj.texTypeList;
        mat.Follow(surface, isFine ? names : NoPictures);
        mat.Shader = shader;
        mat.Set(TileId, isFine ? 1 : 0);
        if (!isFine)
            return;
        for (var i = 0; i < names.Length; i++)
        {
            if (texList[i] is not { } own)
                continue;
            mat.Set(names[i], own.tex);
            mat.SetScale(names[i], own.Scale);
            mat.SetOffset(names[i], own.Offset);
        }
    }

    private int Slot => (Address.x % 2 * 2) + (Address.y % 2);

    private void UpdateTextureFromParentTile(int index)
    {
        var above = parentTile?.texList[index];
        if (above == null || above == texList[index] || texList[index]?.level > above.level)
            return;
        texList[index]?.RemoveReference();
        texList[index] = above.AddReference();
        UpdateChildrenTextures(index);
    }

    private void UpdateChildrenTextures(int index)
    {
        foreach (var child in childTileList)
            child?.UpdateTextureFromParentTile(index);
    }
}
