namespace Ostrel;

/// <summary>The steps of a frame, in their order.</summary>
public enum FramePart { Events, Posted, Start, Update, Routines, LateUpdate, Cameras, End, Show }
