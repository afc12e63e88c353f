// Beside those of ../framework/GlobalUsings.cs.
global using Vessick.BattleSystem.Pvp;
global using Vessick.BattleSystem.Simulation;
global using Vessick.Systems;
