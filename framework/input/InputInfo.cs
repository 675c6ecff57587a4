using System.Numerics;

namespace Ostrel.InputCapture;

/// <summary>One recorded frame of input.</summary>
public sealed record InputInfo
{
    /// <summary>Seconds.</summary>
    public float Time { get; set; }

    /// <summary>What was typed into the field with the focus.</summary>
    public string? EditTextString { get; set; }

    /// <summary>A picture is to be taken of this frame.</summary>
    public bool CaptureScreenshot { get; set; }
    public int TouchCount { get; set; }
    public bool AnyKeyDown { get; set; }
    public bool AnyKey { get; set; }
    public Vector3 MousePosition { get; set; }
    public Dictionary<string, float> Axis { get; init; } = [];
    public Dictionary<string, float> AxisRaws { get; init; } = [];
    public Dictionary<int, bool> MouseButtons { get; init; } = [];
    public Dictionary<Key, bool> Keys { get; init; } = [];
    public Dictionary<int, TouchInfo> Touches { get; init; } = [];
}
