using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <param name="directionVec">Azimuth and altitude, degrees.</param>
/// <param name="directionVecTolerance">Half the width and half the height, degrees.</param>
public delegate void DirectionPickedCompletionHandler(DirectionSelectionStatus status, Vector2 directionVec, Vector2 directionVecTolerance);
