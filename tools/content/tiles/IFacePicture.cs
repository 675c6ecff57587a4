namespace Ostrel.Content;

/// <summary>What covers a whole face at one level, in tiles.</summary>
internal interface IFacePicture
{
    /// <summary>On each side.</summary>
    int Tiles { get; }

    /// <summary>The next coarser level.</summary>
    IFacePicture Half();

    /// <summary>One tile as a file.</summary>
    byte[] Encode(int column, int row);
}
