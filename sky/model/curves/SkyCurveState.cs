namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>How far the drawing of a curve has come. Everything but <see cref="None"/> means that there is one.</summary>
public enum SkyCurveState { None, NotRelevant, NeedRedraw, ForceRedraw, NotVisible, Ready, Redrawing }
