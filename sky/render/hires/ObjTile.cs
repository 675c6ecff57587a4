namespace Ostrel.Sky.HiRes;

/// <summary>One square of a face with its own material. Until its pictures arrive it shows its part of those of the tile above.</summary>
/// <remarks>Used again and again: <see cref="Init"/> gives it an address, <see cref="CleanData"/> takes it away.</remarks>
public sealed class ObjTile
{
    private static readonly PropertyId _tileId = "_Tile";
    private static readonly PropertyId[] _noPictures = [];

    private readonly ObjTile?[] _childTileList = new ObjTile?[4];
    private Texture2DWithCounter?[] _texList = [];
    private ObjTile? _parentTile;

    public SimpleTile Address { get; private set; }
    public int Level => Address.Level;
    public Obj ParentObj { get; private set; } = null!;
    public Material Mat { get; } = new((Shader?)null) { Name = "tile" };

    /// <summary>It has an address on its face.</summary>
    public bool IsShown { get; private set; }

    /// <summary>Wanted by the pass that runs.</summary>
    public bool Active { get; private set; }

    /// <summary>By column and row, each even or odd.</summary>
    public IReadOnlyList<ObjTile?> Children => _childTileList;

    public void Init(SimpleTile address, Obj pObj, ObjTile? pTile)
    {
        (Address, ParentObj, _parentTile, IsShown) = (address, pObj, pTile, true);
        if (_texList.Length != pObj.TexTypeList.Length)
            _texList = new Texture2DWithCounter?[pObj.TexTypeList.Length];
        if (pTile != null)
            pTile._childTileList[Slot] = this;
        SetActive(true);
        for (var i = 0; i < _texList.Length; i++)
        {
            UpdateTextureFromParentTile(i);
            pObj.RequestTexture(this, i);
        }
    }

    /// <summary>Gives back the pictures, and ends all tiles below.</summary>
    public void CleanData()
    {
        IsShown = false;
        for (var i = 0; i < _texList.Length; i++)
        {
            _texList[i]?.RemoveReference();
            _texList[i] = null;
            Mat.Set(ParentObj.TexTypeList[i], (Texture?)null);
        }

        if (_parentTile != null)
            _parentTile._childTileList[Slot] = null;
        for (var slot = 0; slot < _childTileList.Length; slot++)
        {
            if (_childTileList[slot] is { } child)
                ParentObj.RemoveTileImmediately(child);
        }
    }

    /// <summary>What is wanted needs all tiles above it.</summary>
    public void SetActive(bool val)
    {
        Active = val;
        for (var above = _parentTile; val && above is { Active: false }; above = above._parentTile)
            above.Active = true;
    }

    public Texture2DWithCounter? Picture(int texType) => _texList[texType];

    public void SetOwnTexture(Texture tex, int index)
    {
        (tex.Name, tex.Wrap) = ("tile", Wrap.Clamp);
        _texList[index]?.RemoveReference();
        _texList[index] = new Texture2DWithCounter(tex, Address);
        UpdateChildrenTextures(index);
    }

    /// <summary>Makes it look like the ordinary surface, but for its finer picture.</summary>
    /// <param name="surface">As that one is drawn now.</param>
    /// <param name="shader">The same with tiles.</param>
    /// <param name="finest">From this level on tiles are as fine as the map of the globe, which serves until then.</param>
    public void Follow(Material surface, Shader shader, int finest)
    {
        var isFine = _texList[0] is { } picture && picture.Level >= finest;
        var names = ParentObj.TexTypeList;
        Mat.Follow(surface, isFine ? names : _noPictures);
        Mat.Shader = shader;
        Mat.Set(_tileId, isFine ? 1 : 0);
        if (!isFine)
            return;
        for (var i = 0; i < names.Length; i++)
        {
            if (_texList[i] is not { } own)
                continue;
            Mat.Set(names[i], own.Tex);
            Mat.SetScale(names[i], own.Scale);
            Mat.SetOffset(names[i], own.Offset);
        }
    }

    private int Slot => (Address.X % 2 * 2) + (Address.Y % 2);

    private void UpdateTextureFromParentTile(int index)
    {
        var above = _parentTile?._texList[index];
        if (above == null || above == _texList[index] || _texList[index]?.Level > above.Level)
            return;
        _texList[index]?.RemoveReference();
        _texList[index] = above.AddReference();
        UpdateChildrenTextures(index);
    }

    private void UpdateChildrenTextures(int index)
    {
        foreach (var child in _childTileList)
            child?.UpdateTextureFromParentTile(index);
    }
}
