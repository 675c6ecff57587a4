using Ostrel;

Engine.Run(new EngineOptions { Scene = "Boot" });
return 0;
