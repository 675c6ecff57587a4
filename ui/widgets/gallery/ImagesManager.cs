namespace Ostrel.Interface.Gallery;

public delegate void ImagesManagerItemRemovedHandler(int index);

/// <summary>Where the pictures of a grid or strip come from. Each has a place, counted from 0, and an id of its own.</summary>
public class ImagesManager : Component
{
    /// <summary>The picture that stood there is gone; those behind it have moved up.</summary>
    public event ImagesManagerItemRemovedHandler? ItemRemoved;

    public virtual int ImageCount => 0;

    /// <summary>Makes a cell show the picture at a place; a place without one changes nothing.</summary>
    public virtual void InitPicture(GridPicture picture, int index) { }

    public virtual void Reset() { }
    public virtual void Remove(int index) => ItemRemoved?.Invoke(index);

    /// <summary>Null where there is no picture.</summary>
    public virtual string? GetId(int index) => null;

    /// <summary>The first place of an id, -1 when there is none.</summary>
    public virtual int GetIndex(string? id) => 0;
}
