namespace Ostrel.Server;

/// <summary>How the server misbehaves.</summary>
public enum Fault
{
    None,

    /// <summary>No byte ever comes.</summary>
    Silent,

    /// <summary>No more bytes come after half of the body.</summary>
    SilentHalfway,

    /// <summary>The connection ends after half of the body.</summary>
    CutShort,

    /// <summary>A page in place of the answer, as some networks send it.</summary>
    Html,

    /// <summary>To <see cref="TestServer.RedirectTo"/>, with the same path.</summary>
    Redirect,

    /// <summary>Only <see cref="TestServer.Code"/>.</summary>
    Code,

    /// <summary>A body of <see cref="TestServer.HugeSize"/>, 1 GB.</summary>
    Huge,

    /// <summary>A body of a few MB that unpacks to that size.</summary>
    HugePacked,
}
