namespace Ostrel.NoctovaPro.PhotoEditor;

/// <summary>The brush hides the sky, the eraser shows it again.</summary>
public enum PaintTool { Eraser, Brush }
