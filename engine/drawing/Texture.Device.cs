using Silk.NET.OpenGL;

namespace Ostrel;

public partial class Texture
{
    private uint _deviceName;
    private int _context;
    private int _highestLevel;
    private (Wrap, Filter)? _sampling;
    private byte[]? _unpacked;

    // Where the next part that goes ahead begins.
    private (int Level, int Row) _ahead;

    /// <summary>Drawn into, so that its pixels change behind its back.</summary>
    internal virtual bool IsTarget => false;

    private bool IsOnDevice => _deviceName != 0 && _context == Graphics.Context && Graphics.IsOpen;

    /// <summary>Makes it the texture of a unit. The first time it goes up to the driver.</summary>
    internal void Use(int unit)
    {
        if (IsOnDevice)
            Graphics.UseTexture(unit, _deviceName);
        else
            Create(unit);
        if (_isChanged)
            Send(unit);
        else if (_changedRows.To > 0)
            SendRows(unit);
        if (_sampling != (Wrap, Filter))
            SetSampling(unit);
    }

    /// <summary>Sends so much of a large picture before anything draws it: the frame that first does would wait for all of it. Main thread.</summary>
    /// <returns>Whether nothing is left that could go ahead.</returns>
    public bool SendAhead(int bytes)
    {
        if (IsDisposed || IsTarget || (IsOnDevice && !_isChanged) || !Graphics.IsOpen || !Gpu.Supports(Format)
            || Array.Exists(_levels, static level => level == null) || (!IsOnDevice && BytesHeld <= bytes))
            return true;
        if (IsOnDevice)
            Graphics.UseTexture(0, _deviceName);
        else
            Create(0);
        Graphics.Activate(0);
        Graphics.Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, _levels.Length - 1);
        while (bytes > 0 && _ahead.Level < _levels.Length)
            bytes -= SendPart(bytes);
        if (_ahead.Level < _levels.Length)
            return false;
        (_isChanged, _highestLevel) = (false, _levels.Length - 1);
        if (!_keepsPixels)
            DropPixels();
        return true;
    }

    /// <summary>Some rows of one level, or all of it where the driver packs them.</summary>
    /// <returns>How many bytes went.</returns>
    private unsafe int SendPart(int bytes)
    {
        var (level, row) = _ahead;
        var (width, height) = (Math.Max(1, Width >> level), Math.Max(1, Height >> level));
        if (_layout.IsCompressed)
        {
            SendLevel(level);
            _ahead = (level + 1, 0);
            return _levels[level]!.Length;
        }

        if (row == 0)
            SendLevel(level, isEmpty: true);
        var rowBytes = _layout.Bytes(width, 1);
        var rows = Math.Clamp(bytes / rowBytes, 1, height - row);
        fixed (byte* p = _levels[level].AsSpan(row * rowBytes))
        {
            Graphics.Gl.TexSubImage2D(TextureTarget.Texture2D, level, 0, row, (uint)width, (uint)rows, _layout.Channels, _layout.Type, p);
        }

        _ahead = row + rows == height ? (level + 1, 0) : (level, row + rows);
        return rows * rowBytes;
    }

    /// <summary>Its number on the graphics device, for libraries that draw into it themselves; 0 without a device.</summary>
    public nint NativeHandle => Graphics.IsOpen ? (nint)DeviceName() : 0;

    /// <summary>The driver's name of it, for drawing into it.</summary>
    private protected uint DeviceName()
    {
        Use(0);
        return _deviceName;
    }

    private void Create(int unit)
    {
        ObjectDisposedException.ThrowIf(IsDisposed, this);
        _deviceName = Graphics.Gl.GenTexture();
        _context = Graphics.Context;
        _isChanged = true;
        _sampling = null;
        _ahead = default;
        Graphics.UseTexture(unit, _deviceName);
        if (Format == PixelFormat.White8)
            SpreadToAllChannels(unit);
    }

    /// <summary>White that was multiplied by its alpha is four times the same number.</summary>
    private static void SpreadToAllChannels(int unit)
    {
        Graphics.Activate(unit);
        foreach (var channel in (ReadOnlySpan<TextureParameterName>)
            [TextureParameterName.TextureSwizzleG, TextureParameterName.TextureSwizzleB, TextureParameterName.TextureSwizzleA])
            Graphics.Gl.TexParameter(TextureTarget.Texture2D, channel, (int)GLEnum.Red);
    }

    private void Send(int unit)
    {
        _isChanged = false;
        _changedRows = default;
        _unpacked = null;
        if (!Gpu.Supports(Format))
        {
            Log.Error($"The graphics driver can't read {Format}: texture \"{Name}\" stays black.");
            return;
        }

        // Nearly always the picture before has used it: then the driver waits for that one.
        if (IsSent())
            PaintedParts.End();
        Graphics.Activate(unit);
        var gl = Graphics.Gl;
        if (!IsTarget)
            _levels[0] ??= IsSent() ? null : PixelMemory.Take(_layout.Bytes(Width, Height));
        var isFilled = _levels[0] != null && _levels.Length > 1 && _levels[1] == null && CanHalve;
        if (isFilled)
            FillSmaller();

        // Told only afterwards, many drivers keep the first level apart until the texture is drawn, and then copy it.
        if (_levels.Length > 1 && !IsSent())
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, _levels.Length - 1);
        var written = 0;
        for (var level = 0; level < _levels.Length; level++)
        {
            if (_levels[level] == null && !(IsTarget && level == 0))
                continue;
            if (level == written)
                written++;
            SendLevel(level);
        }

        if (written == 1 && _levels.Length > 1 && !_layout.IsCompressed)
        {
            gl.GenerateMipmap(TextureTarget.Texture2D);
            written = _levels.Length;
        }

        _highestLevel = Math.Max(_highestLevel, written - 1);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, _highestLevel);
        if (!_keepsPixels)
            DropPixels();
        else if (isFilled)
            DropPixels(firstLevel: 1);

        bool IsSent() => _sampling != null;
    }

    /// <param name="level">Of the texture that is in use.</param>
    /// <param name="isEmpty">Only makes room for it.</param>
    private unsafe void SendLevel(int level, bool isEmpty = false)
    {
        var (width, height) = ((uint)Math.Max(1, Width >> level), (uint)Math.Max(1, Height >> level));
        fixed (byte* p = isEmpty ? null : _levels[level])
        {
            if (_layout.IsCompressed)
                Graphics.Gl.CompressedTexImage2D(TextureTarget.Texture2D, level, _layout.Internal, width, height, 0, (uint)_levels[level]!.Length, p);
            else
                Graphics.Gl.TexImage2D(TextureTarget.Texture2D, level, _layout.Internal, width, height, 0, _layout.Channels, _layout.Type, p);
        }
    }

    private unsafe void SendRows(int unit)
    {
        // As above.
        PaintedParts.End();
        Graphics.Activate(unit);
        var (from, to) = _changedRows;
        _changedRows = default;
        fixed (byte* p = Pixels()[_layout.Bytes(Width, from)..])
        {
            Graphics.Gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, from, (uint)Width, (uint)(to - from), _layout.Channels, _layout.Type, p);
        }
    }

    private void SetSampling(int unit)
    {
        Graphics.Activate(unit);
        _sampling = (Wrap, Filter);
        var wrap = (int)(Wrap == Wrap.Repeat ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge);
        var smaller = (Filter, _levels.Length > 1) switch
        {
            (Filter.Nearest, false) => TextureMinFilter.Nearest,
            (Filter.Nearest, true) => TextureMinFilter.NearestMipmapNearest,
            (_, false) => TextureMinFilter.Linear,
            (Filter.Linear, true) => TextureMinFilter.LinearMipmapNearest,
            _ => TextureMinFilter.LinearMipmapLinear,
        };
        var gl = Graphics.Gl;
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, wrap);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, wrap);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)smaller);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter,
            (int)(Filter == Filter.Nearest ? TextureMagFilter.Nearest : TextureMagFilter.Linear));
    }

    private unsafe void Fetch(int level, Span<byte> into)
    {
        Graphics.UseTexture(0, _deviceName);
        Graphics.Activate(0);
        fixed (byte* p = into)
        {
            if (_layout.IsCompressed)
                Graphics.Gl.GetCompressedTexImage(TextureTarget.Texture2D, level, p);
            else
                Graphics.Gl.GetTexImage(TextureTarget.Texture2D, level, _layout.Channels, _layout.Type, p);
        }
    }

    /// <summary>A compressed picture as four bytes a pixel. Only the driver can unpack it.</summary>
    private unsafe byte[] Unpacked()
    {
        if (_unpacked != null && !_isChanged)
            return _unpacked;
        Use(0);
        Graphics.Activate(0);
        var pixels = new byte[Width * Height * 4];
        fixed (byte* p = pixels)
        {
            Graphics.Gl.GetTexImage(TextureTarget.Texture2D, 0, Silk.NET.OpenGL.PixelFormat.Rgba, PixelType.UnsignedByte, p);
        }

        return _unpacked = pixels;
    }

    private void Free()
    {
        if (IsOnDevice)
        {
            Graphics.Forget(texture: _deviceName);
            Graphics.Gl.DeleteTexture(_deviceName);
        }

        _deviceName = 0;
    }
}
