return Engine.Desktop.DesktopGame.Run("Loopline", Game.GameInstaller.Install);
