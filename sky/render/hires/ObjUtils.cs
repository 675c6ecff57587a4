namespace Ostrel.Sky.HiRes;

/// <summary>Where the cells and corners of a face lie in its lists. Cells run in Z order, so that those of any tile follow each other.</summary>
public static class ObjUtils
{
    /// <summary>The bits of the column and of the row in turns.</summary>
    public static int XYToIndex(int x, int y)
    {
        var index = 0;
        for (var bit = 0; bit < 15; bit++)
            index |= (((x >> bit) & 1) << (2 * bit)) | (((y >> bit) & 1) << ((2 * bit) + 1));
        return index;
    }

    /// <summary>The corners of a tile: lower left, lower right, upper left, upper right.</summary>
    public static void GetTileVertices(int x, int y, int level, int maxLevel, Span<int> vertices)
    {
        var (size, across) = (1 << (maxLevel - level), (1 << maxLevel) + 1);
        vertices[0] = (x * size) + (across * y * size);
        vertices[1] = vertices[0] + size;
        vertices[2] = vertices[0] + (across * size);
        vertices[3] = vertices[2] + size;
    }
}
